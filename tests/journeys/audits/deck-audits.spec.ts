/*
 * Plants one wrong card override in the browser's storage, follows the audits that trace it,
 * deletes it, and then runs the remaining audits on the unspoilt demo data. Toasts are the signal
 * that an audit has ended: a script in the page passes their texts to an array in the test, which
 * outlives reloads. Each audit then waits for a matching text among those that came after its own
 * click. The order matters, since the evidence audit refuses to run before the resolution audit,
 * and the later results hold only without the override.
 */
import { readFile } from 'node:fs/promises'
import type { Page } from '@playwright/test'
import { checkAccessibility, expect, signIn, test } from '../page'

/** Waits for a run, which looks up sixty codes, one after the other. */
const expectSoon = expect.configure({ timeout: 60_000 })

/**
 * Maps the name of each audit button to its toast. Plain strings become patterns too, so part of
 * the text is enough, but characters such as parentheses would need escaping.
 */
const TOASTS_ON_DEMO_DATA = {
  'Audit Deck Initialization': 'Deck init audit: 4/4 decks have qty-collapse loss',
  'Verify Deck Integrity': 'Deck integrity: PASS for all 4 decks',
  'Audit Deck Loss': 'Deck loss audit: no pre-init loss detected across 4 decks',
  'Audit Leader Classification': 'Leader classification: no misclassified leaders detected',
  'Audit Deck Source Mapping': 'No suspicious entries found.',
  'Starter Deck Repair Report':
    /^Starter Deck Repair: \d+ flagged entries \(0 LEADER-in-main, .* 0 unresolved/,
  'Validate Starter Deck Codes': /^Starter Deck Validation: \d+ warnings, 0 invalid/,
  'Audit Card Database Integrity': /^Card DB Integrity: \d+ conflicting codes \(mixed\)/,
  'Audit Card Source Provenance': /^Card Source Provenance: \d+ conflicting codes/,
  'Audit Actual Simulator Deck': 'Deck Reality: 4 decks loaded · leaders match declared',
  'Verify Starter Deck Labels': /^Verified \d+ entries/,
}

/** Records every toast: on a slow machine one may be gone before the test looks for it. */
async function watchToasts(page: Page) {
  // Has to be called before the page is opened, because an init script only runs in documents that
  // load after it was added. The array lives in the test's process, so a reload doesn't empty it.
  const toasts: string[] = []
  await page.exposeFunction('noteToast', (text: string) => toasts.push(text))
  await page.addInitScript(() => {
    const seen = new WeakSet<Element>()
    // Looks through all toasts on every change of the document, so the set of seen elements keeps
    // one toast from being noted twice. The text is the one it had when first seen.
    new MutationObserver(() => {
      for (const toast of document.querySelectorAll('[data-sonner-toast]')) {
        if (!seen.has(toast)) Reflect.get(window, 'noteToast')(toast.textContent)
        seen.add(toast)
      }
    }).observe(document, { childList: true, subtree: true })
  })
  return toasts
}

// The demo's cards have no pictures, the API lacks the starter sets, and a game warns of effects that it cannot play.
test.use({ expectedComplaints: /\[card-missing\]|status of 404|\[AI Runner\]/ })

test('an admin traces a wrong local card to its line, deletes it, and audits the starter decks', async ({
  page,
}) => {
  test.slow()
  const toasts = await watchToasts(page)
  const section = (name: string) => page.getByRole('region', { name, exact: true })
  async function runAudit(name: string, toast: string | RegExp) {
    // Toasts up to here are ignored. The evidence audit runs twice, and an old text must not pass
    // for a new result.
    const before = toasts.length
    await page.locator('fieldset').getByRole('button', { name, exact: true }).click()
    await expectSoon.poll(() => toasts.slice(before)).toContainEqual(expect.stringMatching(toast))
  }

  await signIn(page, 'admin', '/admin?tab=effect-coverage')
  // Needs an open page, as localStorage belongs to its origin. The entry declares a card of the
  // starter decks to be a leader under another name.
  await page.evaluate(() => {
    const override = { code: 'OP15-081', name: 'Impostor', type: 'LEADER', createdAt: 0, updatedAt: 0 }
    localStorage.setItem('holvaneCardOverrides', JSON.stringify({ [override.code]: override }))
  })
  // Refused at first, since it builds on the resolution audit; the same button succeeds three
  // lines down.
  await runAudit('Audit Card Identity Evidence', "Run 'Audit Card Identity Resolution' first")
  await runAudit('Audit Card Identity Resolution', 'mismatches traced')
  await runAudit('Generate Card Identity Repair Plan', 'Fix 1 bad override row')
  await runAudit('Audit Card Identity Evidence', 'mismatches captured')
  await runAudit('Audit Deck Loss', '1/4 decks lose cards')

  await page.reload()
  const blamed = section('Audit Card Identity Resolution').getByRole('row', {
    name: /Impostor.*getCardOverride/,
  })
  await expectSoon(blamed).toHaveCount(4)
  await expect(page.getByRole('table', { name: 'Override fixes needed (1)' })).toContainText('OP15-081')
  // The loss of 51 − 47 = 4 cards equals the four copies in the deck line '4 OP15-081 Sanji'.
  await expect(section('Deck Loss Audit')).toContainText('51 → 47')
  const lines = (await readFile('src/data/starter-decks/index.ts', 'utf8')).split('\n')
  await expect(section('Card Identity Evidence Audit').getByRole('row', { name: /Impostor/ })).toContainText(
    `src/data/starter-decks/index:${lines.indexOf('4 OP15-081 Sanji') + 1}`,
  )
  await checkAccessibility(page)

  // The repair plan on the page recommends this call.
  await page.evaluate('deleteCardOverride("OP15-081")')
  // Has to follow the deletion: the deck loss audit, which blamed 1 of 4 decks above, is now
  // expected to find none.
  for (const [name, toast] of Object.entries(TOASTS_ON_DEMO_DATA)) await runAudit(name, toast)
  await expect(section('Deck Integrity Verification')).toContainText('ALL PASS')
  const provenance = section('Audit Card Source Provenance')
  await provenance
    .getByRole('row', { name: /^OP15-035/ })
    .getByRole('button', { name: 'Show' })
    .click()
  await expect(provenance).toContainText('"card_name": "Laboon the Whale"')
})
