/** Local storage that a browser may refuse or that may be full: then nothing is remembered, and nothing breaks. */
export const storage = {
  read(key: string): string | null {
    try {
      return localStorage.getItem(key)
    } catch {
      return null
    }
  },
  write(key: string, value: string) {
    try {
      localStorage.setItem(key, value)
    } catch {
      // The application goes on without it.
    }
  },
  clear() {
    try {
      localStorage.clear()
    } catch {
      // There was nothing to clear.
    }
  },
}
