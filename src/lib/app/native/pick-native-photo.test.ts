import { afterEach, expect, test, vi } from 'vitest'
import { pickNativePhoto } from './pick-native-photo'

/** Simulates the phone shell, with this function as its camera. */
function enterShell(getPhoto: () => Promise<{ dataUrl?: string; format?: string }>) {
  vi.stubGlobal('window', { androidBridge: {}, NativeBridge: { plugins: { Camera: { getPhoto } } } })
}

afterEach(() => vi.unstubAllGlobals())

test('a photo of the phone camera becomes a file', async () => {
  enterShell(async () => ({ dataUrl: `data:image/png;base64,${btoa('photo')}`, format: 'png' }))
  const pick = await pickNativePhoto('camera')
  if (pick.result !== 'picked') throw new Error(pick.result)
  expect(pick.file.name).toMatch(/^holvane-\d+\.png$/)
  expect(pick.file.type).toBe('image/png')
  expect(await pick.file.text()).toBe('photo')
})

test.each([
  ['cancels picks no photo', new Error('User cancelled photos app'), 'cancelled'],
  [
    'denies camera access falls back to the file picker',
    new Error('User denied access to camera'),
    'fallback',
  ],
])('a user who %s', async (_what, error, result) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  enterShell(() => Promise.reject(error))
  expect(await pickNativePhoto('gallery')).toEqual({ result })
})

test('a browser uses its own file picker', async () => {
  expect(await pickNativePhoto('camera')).toEqual({ result: 'fallback' })
})
