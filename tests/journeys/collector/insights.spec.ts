/*
 * Lets an admin publish a ranking of cards while a visitor watches the public pages, then calls
 * the server functions behind it as a moderator. In the first test each change is made on `page`
 * and read on `visitor`, which has to load the home page again to see it. The second test sends
 * plain requests without a page.
 */
import { connectAs, createMember } from '../backend'
import { checkAccessibility, expect, signIn, test } from '../page'
import { listServerFunctions } from '../server-functions'

// All journeys share the snapshots. This one only unpublishes the premium one, which doesn't change the
// height of the home page's card for journeys that run at the same time.
test('the public page and the home card follow what an admin publishes', async ({ page, openDevice }) => {
  const visitor = await openDevice()
  await signIn(page, await createMember({ role: 'admin' }), '/admin/insights/grading-upside')
  await page.getByRole('button', { name: 'Unpublish Premium' }).click()
  await expect(page.getByText('Snapshot unpublished')).toBeVisible()
  await visitor.goto('/')
  await visitor.getByRole('link', { name: 'Hidden Upside also available' }).click()
  await expect(visitor.getByText('Higher risk signal · review confidence').first()).toBeVisible()
  await visitor.getByRole('tab', { name: 'Premium Upside' }).click()
  await expect(visitor.getByText('No eligible cards in the current snapshot.')).toBeVisible()

  const size = page.getByRole('region', { name: 'Premium Upside Settings' }).getByLabel('Max public results')
  const save = page.getByRole('button', { name: 'Save' })
  // A size of 51 is refused on saving, while the 2 that follows is accepted.
  await size.fill('51')
  await save.click()
  await expect(page.getByText('Unable to save settings. Please try again.')).toBeVisible()
  await size.fill('2')
  await save.click()
  // Waits for the save to take hold, since the ranking generated below must have two entries, not
  // the former number.
  await expect(save).toBeDisabled()
  await page.getByRole('button', { name: 'Estimate eligible' }).click()
  await expect(page.getByText(/missing_raw:\d+/)).toHaveCount(2)
  await page.getByRole('button', { name: 'Generate Premium only' }).click()
  await expect(page.getByRole('heading', { name: 'Latest Premium Upside Preview — Top 2' })).toBeVisible()
  await checkAccessibility(page)

  await visitor.goto('/')
  await expect(visitor.getByText('Top 2 Premium Pokémon')).toBeVisible()
  await visitor.getByRole('link', { name: 'View Full List' }).click()
  await expect(visitor.getByText('Showing 2 cards')).toBeVisible()
  await checkAccessibility(visitor)
  await visitor.getByRole('link', { name: 'View Card' }).first().click()
  await expect(visitor.getByText('Back to Insights')).toBeVisible()
})

test('a moderator is refused by every admin function of the insights', async ({ request }) => {
  const { session } = await connectAs('moderator')
  // A browser adds `sec-fetch-site` by itself, but a plain request doesn't, so it is set by hand.
  const headers = {
    authorization: `Bearer ${session.access_token}`,
    'sec-fetch-site': 'same-origin',
  }
  // These two may answer a moderator. Any other function that the pattern finds must refuse,
  // including ones added later.
  const open = ['getPublicInsightSettings', 'getLatestUpsideResults']
  for (const { name, method } of listServerFunctions(/insights-grading-upside/)) {
    const answer = await request.fetch(`/_serverFn/${name}`, { method, headers })
    // The name is part of both arrays so that a failure tells which function it was.
    expect([name, answer.status()]).toEqual([name, open.includes(name) ? 200 : 403])
  }
})
