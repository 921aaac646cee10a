import { vi } from 'vitest'

/** Gives the test an empty local storage. With `isFull` set it refuses every write. */
export function stubBrowserStorage() {
  const storage = { items: new Map<string, string>(), isFull: false }
  const localStorage = {
    getItem: (key: string) => storage.items.get(key) ?? null,
    removeItem: (key: string) => storage.items.delete(key),
    setItem(key: string, text: string) {
      if (storage.isFull) throw new DOMException('The storage is full.', 'QuotaExceededError')
      storage.items.set(key, text)
    },
  }
  vi.stubGlobal('window', { localStorage })
  return storage
}
