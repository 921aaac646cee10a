import { mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { drawJpeg } from './store-picture.ts'

test('text in pictures is legible on a machine without fonts', async () => {
  process.env.FONTCONFIG_FILE = join(mkdtempSync(join(tmpdir(), 'no-fonts-')), 'fonts.conf')
  writeFileSync(process.env.FONTCONFIG_FILE, '<fontconfig></fontconfig>')
  const draw = (letter: string) =>
    drawJpeg(
      `<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40"><text y="30" fill="#fff">${letter}</text></svg>`,
    )
  // Without a font, every letter is the same box.
  expect((await draw('A')).equals(await draw('B'))).toBe(false)
})
