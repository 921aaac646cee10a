import type { Page } from '@playwright/test'
import sharp from 'sharp'

/** The position of the card in its square photo, and of the red spot on the card. */
export const CARD = { x: 0.2, y: 0.1, w: 0.6, h: 0.8 }
export const SPOT = { x: 0.65, y: 0.2, w: 0.2, h: 0.1 }

const DRAWING = `<svg xmlns="http://www.w3.org/2000/svg" width="2000" height="2000" viewBox="0 0 100 100">
  <rect width="100" height="100" fill="#333"/>
  <rect x="20" y="10" width="60" height="80" fill="#fff"/>
  <rect x="23.6" y="14.8" width="52.8" height="70.4" fill="#36a"/>
  <circle cx="65" cy="30" r="3" fill="#f00"/>
</svg>`

/** Creates a photo that is stored sideways, with an orientation tag, as phones do. */
export async function makeCardPhoto() {
  const sideways = await sharp(Buffer.from(DRAWING)).rotate(270).png().toBuffer()
  const buffer = await sharp(sideways).withMetadata({ orientation: 6 }).jpeg().toBuffer()
  return { name: 'card.jpg', mimeType: 'image/jpeg', buffer }
}

export async function chooseBothPhotos(page: Page) {
  const photo = await makeCardPhoto()
  await page.getByLabel('Front Photo').setInputFiles(photo)
  await page.getByLabel('Back Photo').setInputFiles(photo)
}

/** Whether a picture is red at these fractions of its width and height. */
export async function isRedAt(picture: Buffer, x: number, y: number) {
  const { width, height } = await sharp(picture).metadata()
  const pixel = { left: Math.round(width * x), top: Math.round(height * y), width: 1, height: 1 }
  const [red = 0, green = 0] = await sharp(picture).extract(pixel).raw().toBuffer()
  return red > 200 && green < 60
}
