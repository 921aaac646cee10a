/*
 * Starts a second app whose server never gets an answer to `fetch`, and opens pages that need
 * data. The texts must still appear, because the browser can load them itself.
 */
import { connect } from '../backend'
import { expect, test } from '../page'
import { startSecondApp } from '../second-app'

/** Makes every request of this app's server hang, while browsers still get responses from the backend. */
const HANGING = '--import=data:text/javascript,globalThis.fetch=()=>new%20Promise(()=>{})'

test.use({ expectedComplaints: /status of 503/ })

test('pages come without what the server cannot read, and browsers read it themselves', async ({ page }) => {
  const listings = connect().from('listings').select('id, title').eq('status', 'approved')
  const { data: listing } = await listings.limit(1).single().throwOnError()
  // The code in `HANGING` writes its space as `%20`, since Node splits `NODE_OPTIONS` at spaces.
  const { url, child } = await startSecondApp({ NODE_OPTIONS: HANGING })
  for (const [path, text] of [
    [`/listing/${listing.id}`, listing.title],
    ['/auctions', 'Bid Now'],
    ['/card-database', 'One Piece Card Game'],
  ]) {
    await page.goto(url + path)
    await expect(page.getByRole('main').getByText(text).first()).toBeVisible()
  }
  child.kill()
})
