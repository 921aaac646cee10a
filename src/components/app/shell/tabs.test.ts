import { expect, test } from 'vitest'
import { isSellHidden, isTabActive, TABS } from './tabs'

test.each([
  ['/', 'Home'],
  ['/browse', 'Market'],
  ['/portfolio/share/xyz', 'Portfolio'],
  ['/messages/42', 'Inbox'],
  ['/seller/abc', undefined],
])('on %s the active tab is %s', (path, label) => {
  expect(TABS.filter((tab) => isTabActive(tab.to, path)).map((tab) => tab.label)).toEqual(
    label ? [label] : [],
  )
})

test.each([
  ['/sell', true],
  ['/sell/x', true],
  ['/seller/abc', false],
  ['/listing/123/edit', true],
  ['/listing/123/edit/', true],
  ['/listing/123', false],
  ['/auctions/new', true],
  ['/auctions/42', false],
  ['/login', true],
  ['/login/x', false],
  ['/admin/staff', true],
  ['/review/1', true],
])('on %s the sell button is hidden: %s', (path, hidden) => {
  expect(isSellHidden(path)).toBe(hidden)
})
