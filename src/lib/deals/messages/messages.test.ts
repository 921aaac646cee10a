import { expect, test } from 'vitest'
import { dateLabel } from './message-texts'
import { fileNameOf } from './photo-actions'
import { findPhotoProblem } from './send-message'

test.each([
  ['2026-03-07T00:01', 'Today'],
  ['2026-03-06T23:59', 'Yesterday'],
  ['2026-03-05T23:59', 'Mar 5, 2026'],
])('two minutes after midnight, %s is "%s"', (time, label) => {
  expect(dateLabel(time, Date.parse('2026-03-07T00:02'))).toBe(label)
})

test.each([
  [5_242_880, 'image/jpeg', null],
  [5_242_881, 'image/jpeg', 'Image must be under 5MB'],
  [10, 'image/svg+xml', expect.stringContaining('Only JPEG')],
])('a picked file of %i bytes and the type %s', (size, type, problem) => {
  expect(findPhotoProblem(new File([new Uint8Array(size)], 'photo', { type }))).toEqual(problem)
})

test('a photo is downloaded under its own name', () => {
  expect(fileNameOf('https://a.test/b/1.png?next=/c')).toBe('1.png')
  expect(fileNameOf('https://a.test/b/')).toBe('image.jpg')
})
