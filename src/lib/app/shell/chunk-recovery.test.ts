import { beforeEach, expect, test, vi } from 'vitest'
import { isChunkLoadError } from '@/lib/base/chunk-load-error'

vi.mock('@/lib/base/toast', () => ({ OFFER_REFRESH: {}, toast: { message: vi.fn() } }))

const gone = new TypeError('Failed to fetch dynamically imported module: https://x/assets/a.js')
let reload: ReturnType<typeof vi.fn>
let stored: Map<string, string>

/** Stubs the browser APIs that the recovery uses, and imports its module anew, as each page does. */
async function openPage(pathname: string, storage: Partial<Storage> = {}) {
  vi.resetModules()
  vi.stubGlobal('document', { querySelectorAll: () => [], querySelector: () => null })
  const page = Object.assign(new EventTarget(), { location: { pathname, reload } })
  vi.stubGlobal('window', page)
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
    removeItem: (key: string) => stored.delete(key),
    ...storage,
  })
  const { reloadAfterChunkError } = await import('./chunk-recovery')
  const { toast } = await import('@/lib/base/toast')
  return { reloadAfterChunkError, toast: vi.mocked(toast.message) }
}

beforeEach(() => {
  reload = vi.fn()
  stored = new Map()
})

test('the first missing module reloads the page, the next one on the same path asks the user once', async () => {
  const first = await openPage('/browse')
  first.reloadAfterChunkError(gone)
  expect(reload).toHaveBeenCalledTimes(1)

  const second = await openPage('/browse')
  second.toast.mockClear()
  second.reloadAfterChunkError(gone)
  second.reloadAfterChunkError(gone)
  expect(reload).toHaveBeenCalledTimes(1)
  expect(second.toast).toHaveBeenCalledTimes(1)
  expect(second.toast.mock.calls[0]?.[0]).toBe('App updated — please refresh')
})

test('without storage there is no reload, which would repeat without end, but the user is asked', async () => {
  const fail = () => {
    throw new Error('blocked')
  }
  for (const storage of [{ getItem: fail, setItem: fail }, { setItem: fail }]) {
    const page = await openPage('/browse', storage)
    page.toast.mockClear()
    page.reloadAfterChunkError(gone)
    expect(reload).not.toHaveBeenCalled()
    expect(page.toast).toHaveBeenCalledTimes(1)
  }
})

test('a page that holds unsaved input is not reloaded under its user', async () => {
  const page = await openPage('/sell')
  window.addEventListener('beforeunload', (event) => event.preventDefault())
  page.reloadAfterChunkError(gone)
  expect(reload).not.toHaveBeenCalled()
  expect(page.toast).toHaveBeenCalled()
})

test('only failures to load a module count', () => {
  const cases: [unknown, boolean][] = [
    [gone, true],
    ['Importing a module script failed.', true],
    ['Loading chunk 42 failed', true],
    ['Loading chunk abc failed', false],
    [{ name: 'ChunkLoadError' }, true],
    [new TypeError('x is undefined'), false],
    [undefined, false],
  ]
  for (const [error, expected] of cases) expect(isChunkLoadError(error), String(error)).toBe(expected)
})
