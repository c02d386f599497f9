/** Wraps a browser storage. If it is full or access is refused, writing does nothing and reading returns null. */
const withoutErrors = (area: () => Storage) => ({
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
      // Works without stored data.
    }
  },
  clear() {
    try {
      area().clear()
    } catch {
      // Without access, nothing was stored.
    }
  },
})

/** Keeps data on this device. */
export const storage = withoutErrors(() => localStorage)

/** Keeps data until this window is closed, also when it reloads. */
export const windowStorage = withoutErrors(() => sessionStorage)
