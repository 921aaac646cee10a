/*
 * Renders the badge to static markup and reads its `title`, which carries the label in both forms.
 * No badge counts as an empty string.
 */
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { SellerTierBadge } from './SellerTierBadge'

// "constructor" is a property that plain objects inherit, so it checks that the lookup doesn't
// mistake one for a tier.
test.each([
  [{ tier: 'new' }, ''],
  [{ tier: null }, ''],
  [{ tier: 'partner' }, 'Partner Seller'],
  [{ tier: 'constructor' }, 'New Seller'],
  [{ tier: null, iconOnly: true }, 'New Seller'],
])('%j shows "%s"', (props, label) => {
  const html = renderToStaticMarkup(<SellerTierBadge {...props} />)
  expect(/title="([^"]*)"/.exec(html)?.[1] ?? '').toBe(label)
})
