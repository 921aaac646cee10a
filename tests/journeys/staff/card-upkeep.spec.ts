import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import sharp from 'sharp'
import { connectAs, connectAsService, createMember } from '../backend'
import { checkAccessibility, expect, expectToast, signIn, test } from '../page'
import { listServerFunctions } from '../server-functions'

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const openTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).click()
const entry = (page: Page, text: string) =>
  page
    .getByRole('listitem')
    .filter({ hasText: text })
    .filter({ has: page.getByRole('button') })
const readCard = async (code: string) =>
  (await connectAsService().from('dozad_cards').select().eq('code', code).maybeSingle()).data

async function makePhoto() {
  const create = { width: 60, height: 84, channels: 3, background: 'teal' } as const
  return { name: 'card.png', mimeType: 'image/png', buffer: await sharp({ create }).png().toBuffer() }
}

async function checkList(page: Page, list: string) {
  await openTab(page, 'Integrity')
  await page.getByLabel('Deck list').fill(list)
  await press(page, 'Check integrity')
  return page.getByRole('status').filter({ hasText: 'Status:' })
}

test.describe(() => {
  test.use({ expectedComplaints: /\[card-missing\]/ })

  test('a reported code is repaired, and then found in somebody else’s deck', async ({
    page,
    openDevice,
  }) => {
    const member = await createMember()
    await member.client.rpc('report_missing_cards', { codes: ['op88-001'] }).throwOnError()
    await signIn(page, 'admin', '/admin?tab=card-misses')
    await entry(page, 'OP88-001').getByRole('button', { name: 'Repair' }).click()
    await page.getByLabel('Name *').fill('Found Again')
    await page.getByLabel('Cost').fill('21')
    await expect(page.getByRole('dialog')).toContainText('A whole number from 0 to 20')
    await page.getByLabel('Cost').fill('0')
    await page.getByLabel('Traits').fill('Straw Hat Crew, , Captain')
    await checkAccessibility(page)
    await press(page, 'Save & Resolve')
    await expectToast(page, 'Saved OP88-001')
    await expect(entry(page, 'OP88-001')).toHaveCount(0)
    expect(await readCard('OP88-001')).toMatchObject({
      cost: 0,
      type: 'CHARACTER',
      traits: ['Straw Hat Crew', 'Captain'],
    })

    await openTab(page, 'Card Database')
    await openTab(page, 'Lookup Diagnostic')
    await page.getByLabel('Card code').fill('op88 001')
    await press(page, 'Run Diagnostic')
    await expect(page.getByRole('list', { name: 'Diagnosis' })).toContainText('Resolves via backend')
    await checkAccessibility(page)

    const device = await openDevice()
    await signIn(device, await createMember({ role: 'admin' }), '/admin?tab=deck-library')
    await expect(await checkList(device, '4 OP88-001 Found Again')).toHaveText('Status: OK')
  })

  test('a card without a picture gets one and loses nothing', async ({ page }) => {
    const card = { code: 'ST88-001', name: 'Faceless', power: 3000, effect: '[Blocker]', traits: ['Crew'] }
    await connectAsService()
      .from('dozad_cards')
      .insert({ ...card, image_sync_status: 'failed' })
      .throwOnError()
    await signIn(page, 'admin', '/admin?tab=deck-library')
    await expect(await checkList(page, '4 ST88-001 Typed Name\n2 ST88-002 Nobody')).toContainText(
      'Missing codes: ST88-002',
    )

    await openTab(page, 'Card Database')
    await openTab(page, 'Missing Cards Queue')
    await entry(page, 'ST88-002').getByRole('button', { name: 'Ignore' }).click()
    await press(page, 'Repair')
    await expect(page.getByLabel('Power')).toHaveValue('3000')
    await page.getByLabel('Card image', { exact: true }).setInputFiles(await makePhoto())
    await expect(page.getByRole('button', { name: 'Replace Image' })).toBeVisible()
    await press(page, 'Save Card')
    await expect(page.getByText('No unresolved cards. The database is healthy.')).toBeVisible()
    expect(await readCard(card.code)).toMatchObject({
      ...card,
      image_url: expect.stringMatching(/dozad-cards\/ST88-001-\d+\.png$/),
      image_sync_status: null,
    })

    await openTab(page, 'Card Overrides')
    await page.getByLabel('Search name or code').fill('st88')
    await expect(page.getByText('1 card in unified database.')).toBeVisible()
    await press(page, 'Delete ST88-001')
    await press(page, 'Delete')
    await expect(page.getByText('0 cards in unified database.')).toBeVisible()
  })
})

test('an admin imports a starter deck, copies its pictures and audits the built-in decks', async ({
  page,
}) => {
  await signIn(page, 'admin', '/admin?tab=card-db')
  await page.getByLabel('From #').fill('200')
  await press(page, 'Run backfill')
  await expect(page.getByRole('alert')).toHaveText('toNumber must be >= fromNumber')
  await page.getByLabel('Set', { exact: true }).fill('st-90')
  await press(page, 'Run backfill')
  await expect(page.getByText('ST90 (Bandai): 3 imported')).toBeVisible()
  await expect(page.getByRole('row', { name: /^ST90/ })).toContainText('complete (up to #3)')

  await openTab(page, 'Starter Decks')
  await press(page, 'Audit Resolution Sources')
  await expect(page.getByText('PASS — 100% of starter deck cards')).toBeVisible()
  await checkAccessibility(page)

  await openTab(page, 'Card Images')
  await press(page, 'Sync Missing Images (25)')
  await expectToast(page, 'Processed')
  expect((await readCard('ST90-003')).holvane_image_url).toMatch(/card-images\/st90\/ST90-003\.png\?/)
})

test('an admin imports, edits, exports and deletes a deck', async ({ page }) => {
  await signIn(page, await createMember({ role: 'admin' }), '/admin?tab=deck-library')
  await openTab(page, 'Import')
  await page.getByLabel('Name').fill('Zoro / Red v2')
  await page.getByLabel('Visibility').selectOption('private')
  await page.getByLabel('Deck list').fill('4x  OP01-013 Nami')
  await press(page, 'Save deck')
  await expectToast(page, 'Imported "Zoro / Red v2" (private)')

  await openTab(page, 'Mine')
  await press(page, 'Edit')
  await page.getByLabel('Format').selectOption('EB')
  await press(page, 'Save')
  await expect(entry(page, 'Zoro / Red v2')).toContainText('EB')
  await checkAccessibility(page)
  const [file] = await Promise.all([page.waitForEvent('download'), press(page, 'Export')])
  const text = await readFile(await file.path(), 'utf8')
  expect([file.suggestedFilename(), JSON.parse(text).list]).toEqual([
    'Zoro-Red-v2.deck.json',
    '4x  OP01-013 Nami',
  ])
  await press(page, 'Delete Zoro / Red v2')
  await press(page, 'Delete')
  await expect(page.getByText('No decks yet.')).toBeVisible()

  await openTab(page, 'Import')
  await press(page, 'JSON')
  await page.getByLabel('Visibility').selectOption('private')
  await page.getByLabel('Deck file').fill(text)
  await press(page, 'Save deck')
  await openTab(page, 'Mine')
  await press(page, 'Clone')
  await expect(entry(page, 'Zoro / Red v2 (copy)')).toContainText('EB')
})

test('a moderator sees none of the tabs, and every function refuses them', async ({ page, request }) => {
  await signIn(page, 'moderator', '/admin?tab=card-db')
  await expect(page.getByRole('heading', { name: 'Moderator' })).toBeVisible()
  await expect(
    page.getByRole('tab', { name: /Card Database|Card Images|Bad Misses|Deck Library/ }),
  ).toHaveCount(0)

  const { session } = await connectAs('moderator')
  const headers = { authorization: `Bearer ${session.access_token}`, 'sec-fetch-site': 'same-origin' }
  const functions = [
    ...listServerFunctions(/^(pokemon-cards|card-images|dozad-(ingest|card-ocr|missing-cards))\.functions/),
    ...['upsertCard', 'deleteCard'].map((name) => ({ name, method: 'POST' })),
  ]
  for (const { name, method } of functions.filter((one) => one.name !== 'reportMissingCards')) {
    const answer = await request.fetch(`/_serverFn/${name}`, { method, headers })
    expect([name, answer.status(), await answer.text()]).toEqual([name, 403, 'Admin role required'])
  }
})
