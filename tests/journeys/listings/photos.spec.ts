import sharp from 'sharp'
import { createMember } from '../backend'
import { expect, signIn, test } from '../page'

test('no photo tells where it was taken, and each stays upright', async ({ page }) => {
  const member = await createMember()
  const readAvatar = async () => {
    const profile = member.client.from('profiles').select('avatar_url').eq('id', member.userId)
    return (await profile.single().throwOnError()).data.avatar_url
  }
  await signIn(page, member, '/profile')
  for (const [type, orientation, width, height] of [
    // Phones store upright photos sideways, with an orientation tag.
    ['jpeg', 6, 40, 60],
    ['png', 6, 40, 60],
    ['webp', 1, 60, 40],
  ] as const) {
    const before = await readAvatar()
    const buffer = await sharp({ create: { width: 60, height: 40, channels: 3, background: 'teal' } })
      .withExif({ IFD3: { GPSLatitudeRef: 'N', GPSLatitude: '14/1 35/1 0/1' } })
      .withMetadata({ orientation })
      [type]()
      .toBuffer()
    const photo = { name: `home.${type}`, mimeType: `image/${type}`, buffer }
    await page.getByLabel('Change profile picture').setInputFiles(photo)
    await expect.poll(readAvatar).not.toBe(before)

    const stored = await sharp(await (await fetch(await readAvatar())).arrayBuffer()).metadata()
    expect(stored).toMatchObject({ format: type, width, height })
    expect(stored).not.toHaveProperty('exif')
  }
})

test("another member's avatar arrives as a small copy", async ({ page }) => {
  const { client, userId } = await createMember()
  const path = `${userId}/1.png`
  const picture = await sharp({ create: { width: 900, height: 900, channels: 3, background: 'teal' } })
    .png()
    .toBuffer()
  await client.storage.from('avatars').upload(path, picture, { contentType: 'image/png' })
  const { data } = await client.storage.from('avatars').createSignedUrl(path, 600)
  await client.from('profiles').update({ avatar_url: data!.signedUrl }).eq('id', userId).throwOnError()

  await page.goto(`/seller/${userId}`)
  const avatar = page.locator(`img[src*="${userId}/1.png"]`)
  await expect(avatar).toHaveJSProperty('naturalWidth', 320)
})

test('a file that is no picture is refused when it is chosen', async ({ page }) => {
  await signIn(page, await createMember(), '/sell')
  const broken = { name: 'front.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('no picture') }
  await page.getByLabel('Upload a photo to set thumbnail').setInputFiles(broken)
  await expect(page.getByText('"front.jpg" can\'t be opened as a photo.')).toBeVisible()
  await expect(page.getByRole('button', { name: 'Next' })).toBeDisabled()
})

test('a photo takes the place that it was chosen for, however long it takes to open', async ({ page }) => {
  const PHOTO = 'public/icon-512.png'
  await signIn(page, await createMember(), '/sell')
  await page.getByLabel('Upload a photo to set thumbnail').setInputFiles([PHOTO, PHOTO])
  const addressOf = (name: string) => page.getByRole('img', { name, exact: true }).getAttribute('src')
  const [front, second] = [await addressOf('front photo'), await addressOf('extra photo')]

  const replace = async (place: number) => {
    const choice = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: 'Replace from gallery' }).nth(place).click()
    return choice
  }
  await page.evaluate(() => {
    const open = window.createImageBitmap
    const opened = new Promise((resolve) => window.addEventListener('open-photos', resolve))
    window.createImageBitmap = async (...photo: unknown[]) => {
      await opened
      return Reflect.apply(open, window, photo)
    }
  })
  await (await replace(0)).setFiles(PHOTO)
  await replace(1)
  await page.evaluate(() => window.dispatchEvent(new Event('open-photos')))
  await expect.poll(() => addressOf('front photo')).not.toBe(front)
  expect(await addressOf('extra photo')).toBe(second)
})

test('all photos that are chosen in the same picker stay, whichever opens first', async ({ page }) => {
  const PHOTO = 'public/icon-512.png'
  await signIn(page, await createMember(), '/sell')
  const picker = page.getByLabel('Upload a photo to set thumbnail')
  await picker.waitFor({ state: 'attached' })
  await page.evaluate(() => {
    const open = window.createImageBitmap
    const opened = new Promise((resolve) => window.addEventListener('open-photos', resolve))
    window.createImageBitmap = async (...photo: unknown[]) => {
      window.createImageBitmap = open
      await opened
      return Reflect.apply(open, window, photo)
    }
  })
  await picker.setInputFiles(PHOTO)
  await picker.setInputFiles([PHOTO, PHOTO])
  await expect(page.getByRole('img', { name: 'extra photo' })).toBeVisible()
  await page.evaluate(() => window.dispatchEvent(new Event('open-photos')))
  await expect(page.getByRole('img', { name: 'extra photo' })).toHaveCount(2)
})
