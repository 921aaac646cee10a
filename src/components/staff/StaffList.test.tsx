import type { UseQueryResult } from '@tanstack/react-query'
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { StaffList } from './StaffList'

test('rows that could not be read again stay below the failure, with the notes that staff are writing there', () => {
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
