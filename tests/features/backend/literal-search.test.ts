/*
 * Stores names full of characters that mean something in a filter or a pattern, then searches for
 * each one through the backend. Every search must return just its own name.
 */
import { expect, test } from 'vitest'
import { containsText, quoteForFilter } from '@/lib/backend/literal-search'
import { startTestBackend } from '../../../local-backend/testing/start-test-backend.ts'

/**
 * Several names are near twins: read as a wildcard, `100% sure` would also match `100 sure`, and
 * `P_1` would match `PA1`.
 */
const NAMES = [
  'plain',
  '100% sure',
  '100 sure',
  'P_1',
  'PA1',
  'a\\b',
  'a*b',
  'a-b',
  'x,name.neq.y',
  '(ex)',
  '"quoted"',
  'a.b+c',
]

test('special characters in a search text are taken literally', async () => {
  const backend = await startTestBackend({
    sql: 'create table public.names (name text); grant select on public.names to anon;',
  })
  await backend.database.query('insert into names select jsonb_array_elements_text($1)', [NAMES])
  const find = async (condition: string) => {
    const { data } = await backend.clientFor(null).from('names').select().or(condition).throwOnError()
    return data.map(({ name }) => name)
  }
  for (const name of NAMES) {
    // The upper-case text shows that the search ignores case.
    expect(await find(containsText('name', name.toUpperCase()))).toEqual([name])
    expect(await find(`name.eq.${quoteForFilter(name)}`)).toEqual([name])
  }
  expect(await find(containsText('name', '%'))).toEqual(['100% sure'])
  expect(await find(containsText('name', '*'))).toEqual(['a*b'])
  await backend.stop()
})
