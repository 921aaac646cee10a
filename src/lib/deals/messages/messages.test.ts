import { expect, test } from 'vitest'
import { dateLabel } from './message-texts'
import { fileNameOf } from './photo-actions'
import { validateChatPhoto } from './send-message'

test.each([
  ['2026-03-06T16:01Z', 'Today'],
  ['2026-03-06T15:59Z', 'Yesterday'],
  ['2026-03-05T15:59Z', 'Mar 5, 2026'],
])('two minutes after midnight in Manila, %s is "%s"', (time, label) => {
  expect(dateLabel(time, Date.parse('2026-03-06T16:02Z'))).toBe(label)
})

test.each([
  [5_242_880, 'image/jpeg', null],
  [5_242_881, 'image/jpeg', 'Image must be under 5MB'],
  [10, 'image/svg+xml', expect.stringContaining('Only JPEG')],
])('a picked file of %i bytes and the type %s', (size, type, problem) => {
  expect(validateChatPhoto(new File([new Uint8Array(size)], 'photo', { type }))).toEqual(problem)
})

test('a photo is downloaded under its own name', () => {
  expect(fileNameOf('https://a.test/b/1.png?next=/c')).toBe('1.png')
  expect(fileNameOf('https://a.test/b/')).toBe('image.jpg')
})
