/** A browser's storage that may refuse or be full: then nothing is remembered, and nothing breaks. */
const forgiving = (area: () => Storage) => ({
  read(key: string): string | null {
    try {
      return area().getItem(key)
    } catch {
      return null
    }
  },
  write(key: string, value: string) {
    try {
      area().setItem(key, value)
    } catch {
      // The application goes on without it.
    }
  },
  clear() {
    try {
      area().clear()
    } catch {
      // There was nothing to clear.
    }
  },
})

/** What this device remembers. */
export const storage = forgiving(() => localStorage)

/** What outlives a reload of this window, and no more. */
export const windowStorage = forgiving(() => sessionStorage)
