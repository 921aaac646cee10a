import { expect, test, vi } from 'vitest'
import { PHOTO_TYPE_ERROR } from '@/lib/base/images/photo-types'
import { toast } from '@/lib/base/toast'
import { filterPhotos } from './read-photo-input'

test.each([
  ['a HEIC photo', 'image/heic', true],
  ['a HEIC photo whose type the browser does not know', '', true],
  ['a document', 'application/pdf', false],
])('%s is skipped, with an error message only for photos', (_what, type, isMissed) => {
  const say = vi.spyOn(toast, 'error').mockReset()
  const photo = new File([], 'a.jpg', { type: 'image/jpeg' })
  expect(filterPhotos([new File([], 'b', { type }), photo])).toEqual([photo])
  expect(say.mock.calls).toEqual(isMissed ? [[PHOTO_TYPE_ERROR]] : [])
})
