import sharp from 'sharp'
import { test } from '../app-with-gateway'
import { connectAsService } from '../backend'
import { checkAccessibility, expect, signIn } from '../page'

test('an admin adds a card from a photo of 7 MB, and adds to it by hand', async ({ page, gateway }) => {
  // Each "Run OCR" uploads the large photo again.
  test.slow()
  const create = { width: 60, height: 84, channels: 3, background: 'teal' } as const
  const buffer = Buffer.concat([await sharp({ create }).jpeg().toBuffer()], 7_000_000)
  await signIn(page, 'admin', '/admin?tab=card-db')
  await page.getByRole('tab', { name: 'Card Import / OCR' }).click()
  await page
    .getByLabel('Card image', { exact: true })
    .setInputFiles({ name: 'scan.JPG', mimeType: 'image/jpeg', buffer })

  gateway.reply({ cardCode: 'st87-001', name: 'Misread', type: 'character', cost: '4' })
  await page.getByRole('button', { name: 'Run OCR' }).click()
  await expect(page.getByLabel('Card code')).toHaveValue('ST87-001')
  await page.getByLabel('Name', { exact: true }).fill('Photographed')

  gateway.reply('Of course! {"power": 5000, "rawText": "5000"}')
  await page.getByRole('button', { name: 'Run OCR' }).click()
  await expect(page.getByLabel('Power')).toHaveValue('5000')
  await checkAccessibility(page)
  await page.getByRole('button', { name: 'Approve & Save Card' }).click()
  await expect(page.getByText('Upload a card image to begin.')).toBeVisible()

  const { data: card } = await connectAsService().from('dozad_cards').select().eq('code', 'ST87-001').single()
  expect(card).toMatchObject({ name: 'Photographed', power: 5000, cost: null, source: 'ocr' })
  expect(await sharp(await (await fetch(card.image_url)).arrayBuffer()).metadata()).toMatchObject({
    width: 60,
  })

  await page.getByRole('button', { name: 'fill in the fields manually' }).click()
  await page.getByLabel('Card code').fill('st87-001')
  await page.getByLabel('Name', { exact: true }).fill('Typed')
  await page.getByRole('button', { name: 'Approve & Save Card' }).click()
  await expect(page.getByRole('button', { name: 'fill in the fields manually' })).toBeVisible()
  const typed = await connectAsService().from('dozad_cards').select().eq('code', 'ST87-001').single()
  expect(typed.data).toMatchObject({
    name: 'Typed',
    power: 5000,
    image_url: card.image_url,
    source: 'manual',
  })
})
