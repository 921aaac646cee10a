// Draws the pictures under public/ from the logo mark: `node scripts/draw-icons.ts`.
import { readFileSync } from 'node:fs'
import sharp from 'sharp'

const mark = readFileSync('src/components/app/shell/holvane-mark.svg')
/**
 * An opaque mask with round corners. The `dest-in` blend keeps the picture only where the mask is
 * opaque, so the mask needs the picture's own size; at 192 pixels the radius is 42.24.
 */
const rounded = (size: number, radius: number) =>
  Buffer.from(
    `<svg width="${size}" height="${size}"><rect width="${size}" height="${size}" rx="${radius}"/></svg>`,
  )

const draw = (size: number) => sharp(mark, { density: 300 }).resize(size, size)

// Stays square, because iOS rounds the corners of home screen icons itself.
await draw(180).png({ palette: true }).toFile('public/apple-touch-icon.png')
for (const size of [192, 512]) {
  await draw(size)
    .composite([{ input: rounded(size, size * 0.22), blend: 'dest-in' }])
    .png({ palette: true })
    .toFile(`public/icon-${size}.png`)
}
await draw(512).png({ palette: true }).toFile('public/holvane-logo.png')
// Phones cut maskable icons to different shapes, and the letter is well inside all of them.
await draw(512).png({ palette: true }).toFile('public/icon-512-maskable.png')

/**
 * The text is drawn with fonts installed on this machine, and falls back to another sans-serif
 * where Sora or Inter is missing.
 */
const card = `<svg xmlns="http://www.w3.org/2000/svg" width="1200" height="630">
  <rect width="1200" height="630" fill="#16181f"/>
  <text x="600" y="470" text-anchor="middle" font-family="Sora, sans-serif" font-weight="700" font-size="72" fill="#f7f6f3">Holvane</text>
  <text x="600" y="530" text-anchor="middle" font-family="Inter, sans-serif" font-size="30" fill="#b6bac6">Philippines Trading Card Marketplace</text>
</svg>`
const logo = await draw(240)
  .composite([{ input: rounded(240, 52), blend: 'dest-in' }])
  .png()
  .toBuffer()
// The logo is centred, as (1200 - 240) / 2 = 480, and ends at 350, above the name.
await sharp(Buffer.from(card))
  .composite([{ input: logo, left: 480, top: 110 }])
  .png({ palette: true })
  .toFile('public/share.png')
