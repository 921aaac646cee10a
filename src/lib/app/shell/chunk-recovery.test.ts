import { beforeEach, expect, test, vi } from 'vitest'

vi.mock('@/lib/base/toast', () => ({ toast: { message: vi.fn() } }))

const gone = new TypeError('Failed to fetch dynamically imported module: https://x/assets/a.js')
let reload: ReturnType<typeof vi.fn>
let stored: Map<string, string>

/** A window with what the recovery touches; each test loads the module anew, as each page does. */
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
  const { installChunkAutoReload, isChunkLoadError, isReloadingForUpdate } = await import('./chunk-recovery')
  installChunkAutoReload()
  installChunkAutoReload()
  const { toast } = await import('@/lib/base/toast')
  const fail = (error: unknown) => {
    page.dispatchEvent(Object.assign(new Event('vite:preloadError'), { payload: error }))
    return new Promise((resolve) => setTimeout(resolve))
  }
  return { fail, toast: vi.mocked(toast.message), isChunkLoadError, isReloadingForUpdate }
}

beforeEach(() => {
  reload = vi.fn()
  stored = new Map()
})

test('the first missing module reloads the page, the next one on the same path asks the user once', async () => {
  const first = await openPage('/browse')
  const isHandled = first.fail(gone)
  // Or the page would show an error until it is loaded again.
  expect(first.isReloadingForUpdate()).toBe(true)
  await isHandled
  expect(reload).toHaveBeenCalledTimes(1)

  const second = await openPage('/browse')
  second.toast.mockClear()
  await second.fail(gone)
  await second.fail(gone)
  expect(reload).toHaveBeenCalledTimes(1)
  expect(second.toast).toHaveBeenCalledTimes(1)
  expect(second.toast.mock.calls[0]?.[0]).toBe('App updated — please refresh')
})

test('a module that the page can do without reloads nothing, and leaves the reload to one that it needs', async () => {
  const page = await openPage('/browse')
  const { doWithout } = await import('@/lib/base/optional-scripts')
  const blocked = new TypeError(gone.message)
  const isHandled = page.fail(blocked)
  doWithout(blocked)
  await isHandled
  expect(reload).not.toHaveBeenCalled()
  await page.fail(gone)
  expect(reload).toHaveBeenCalledTimes(1)
})

test('without storage there is no reload, which would repeat without end', async () => {
  const page = await openPage('/browse', {
    setItem: () => {
      throw new Error('blocked')
    },
  })
  await page.fail(gone)
  expect(reload).not.toHaveBeenCalled()
})

test('a page that holds unsaved input is not reloaded under its user', async () => {
  const page = await openPage('/sell')
  window.addEventListener('beforeunload', (event) => event.preventDefault())
  await page.fail(gone)
  expect(reload).not.toHaveBeenCalled()
  expect(page.toast).toHaveBeenCalled()
})

test('only failures to load a module count', async () => {
  const { isChunkLoadError } = await openPage('/')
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
