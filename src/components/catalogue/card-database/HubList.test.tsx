/*
 * Checks what HubList shows after a failed read, with and without data from an earlier one.
 */
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test, vi } from 'vitest'
import { HubList } from './HubList'

test.each([
  [undefined, 'Retry'],
  [['ST-01'], '16 known sets'],
])('after a failed read, with %j from before, the list shows "%s"', (data, text) => {
  const query = { data, isPending: false, isError: true, isFetching: false, refetch: vi.fn() }
  // The count is 16 in both cases, so only `data` decides between the error and the list.
  const html = renderToStaticMarkup(
    <HubList name="Sets" routeName="/sets" query={query} count={16} skeleton={null} empty="">
      16 known sets
    </HubList>,
  )
  expect(html).toContain(text)
})
