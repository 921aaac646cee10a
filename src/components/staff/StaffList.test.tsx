import type { UseQueryResult } from '@tanstack/react-query'
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { StaffList } from './StaffList'

test('rows stay visible below the error message when refetching them fails', () => {
  const query = { data: ['Report 1'], isError: true, error: new Error('Too slow') } as UseQueryResult<
    string[]
  >
  const html = renderToStaticMarkup(
    <StaffList query={query} keyOf={(row) => row} empty="No reports">
      {(row) => row}
    </StaffList>,
  )
  expect(html).toMatch(/Too slow.*Report 1/)
})
