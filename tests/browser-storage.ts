import { vi } from 'vitest'

/** Gives the test an empty browser storage. While `isFull` is set, it refuses every write. */
export function stubBrowserStorage() {
  const storage = { items: new Map<string, string>(), isFull: false, openTab }
  const toArea = (items: Map<string, string>) => ({
    getItem: (key: string) => items.get(key) ?? null,
    removeItem: (key: string) => items.delete(key),
    setItem(key: string, text: string) {
      if (storage.isFull) throw new DOMException('The storage is full.', 'QuotaExceededError')
      items.set(key, text)
    },
  })
  const localStorage = toArea(storage.items)

  /** Switches to another tab, and returns the function that switches back. */
  function openTab() {
    const tab = { localStorage, sessionStorage: toArea(new Map()) }
    const goBack = () => vi.stubGlobal('window', previous)
    const previous = globalThis.window
    vi.stubGlobal('window', tab)
    return goBack
  }

  openTab()
  return storage
}
