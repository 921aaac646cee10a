import { afterAll, beforeAll, describe, expect, test } from 'vitest'
import { startTestBackend, type TestBackend } from '../../../local-backend/testing/start-test-backend.ts'
import { holdsText, quoteForFilter } from './literal-search'

test.each([
  ['Mew', {}, 'name.ilike."%Mew%"'],
  ['Mew', { inLowerCase: true }, 'name.like."%mew%"'],
  ['-25', { atEnd: true }, 'name.ilike."%-25"'],
  ['100%_\\', {}, String.raw`name.ilike."%100\\%\\_\\\\%"`],
  ['a"b', {}, String.raw`name.ilike."%a\"b%"`],
  ['*1', { atEnd: true }, String.raw`name.imatch."\\*1$"`],
])('%j %j is written as %s', (text, options, condition) => {
  expect(holdsText('name', text, options)).toBe(condition)
})

describe('asked of a real backend', () => {
  let backend: TestBackend
  const names = [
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

  beforeAll(async () => {
    backend = await startTestBackend({
      sql: 'create table public.names (name text); grant select on public.names to anon;',
    })
    await backend.database.pg.query('insert into names select unnest($1::text[])', [names])
  })
  afterAll(() => backend.stop())

  test('every character of a text means itself', async () => {
    const find = async (text: string) => {
      const { data } = await backend.clientFor(null).from('names').select().or(holdsText('name', text))
      return data?.map(({ name }) => name)
    }
    for (const name of names) expect(await find(name.toUpperCase())).toEqual([name])
    expect(await find('%')).toEqual(['100% sure'])
    expect(await find('*')).toEqual(['a*b'])
    const exact = await backend.clientFor(null).from('names').select().or(`name.eq.${quoteForFilter('x,name.neq.y')}`)
    expect(exact.data).toEqual([{ name: 'x,name.neq.y' }])
  })
})
