import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { endMemberSignal } from '@/lib/accounts/auth/member-signal'
import { type SaveAttempt, startDraft, startSaveAttempt } from './add-row'
import { isOutcomeUnknown } from './send-with-retries'

type Fate = 'arrives' | 'unanswered' | 'slow' | 'silent' | 'gone' | 'late' | 'refused'

const rows = new Map<string, string>()
/** Whether reads find the rows. With `null`, reads fail, as they do for a visitor. */
let isReadable: boolean | null = true
vi.mock('./supabase', () => ({
  supabase: {
    from: () => ({
      select: () => ({
        eq: (_column: string, id: string) => ({
          throwOnError: async () => {
            if (isReadable === null) throw new Error('permission denied for table events')
            return { data: isReadable && rows.has(id) ? [{ id }] : [] }
          },
        }),
      }),
    }),
  },
}))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  rows.clear()
  isReadable = true
})

/**
 * A table behind a bad connection. Each fate applies to one request; all requests after the last fate arrive.
 */
function openTable(fates: Fate[]) {
  const late: (() => void)[] = []
  async function insert(id: string, text: string) {
    const fate = fates.shift() ?? 'arrives'
    if (fate === 'late') late.push(() => rows.set(id, text))
    if (fate === 'late' || fate === 'gone') throw new TypeError('Failed to fetch')
    for (const arrive of late.splice(0)) arrive()
    if (fate === 'slow') await new Promise((resolve) => setTimeout(resolve, 6000))
    if (fate === 'refused') throw new Error('You can post 5 updates an hour.')
    if (rows.has(id)) throw new Error('duplicate key value violates unique constraint "events_pkey"')
    rows.set(id, text)
    if (fate === 'unanswered') throw new TypeError('Failed to fetch')
    if (fate === 'silent') await new Promise(() => {})
    return 'stored'
  }
  const draft = startDraft()
  return async (text: string): Promise<SaveAttempt> => {
    const row = startSaveAttempt(draft, text)
    const storing = row.store('events', () => insert(row.id, text))
    storing.catch(() => {})
    await vi.advanceTimersByTimeAsync(20_000)
    await storing
    return row
  }
}

test.each([
  [new TypeError('Failed to fetch'), true],
  [new Error('<html><h1>502 Bad Gateway</h1></html>'), true],
  [new Error('fetch failed'), true],
  [new Error('You can post 5 updates an hour.'), false],
  [Object.assign(new Error('Bad Gateway'), { name: 'PostgrestError' }), true],
  [Object.assign(new Error('permission denied'), { name: 'PostgrestError', code: '42501' }), false],
])('%s leaves open whether a row was stored: %s', (error, expected) => {
  expect(isOutcomeUnknown(error)).toBe(expected)
})

const AWAY: Fate[] = Array(6).fill('gone')

test.each<[Fate[]]>([
  [['gone']],
  [['unanswered']],
  [['slow', 'slow']],
  [['silent']],
  [['late']],
  [['unanswered', 'refused']],
])('one attempt to save stores one row when its requests are %s', async (fates) => {
  const save = openTable(fates)
  expect((await save('Trade night')).storedBefore).toBeUndefined()
  expect([...rows.values()]).toEqual(['Trade night'])
})

test.each([true, false])(
  'a row that an earlier attempt has stored is not overwritten (readable: %s)',
  async (readable) => {
    isReadable = readable
    const save = openTable(['unanswered', ...AWAY.slice(1)])
    await expect(save('Trade night')).rejects.toThrow('Failed to fetch')
    expect((await save('Swap meet')).storedBefore).toBe('Trade night')
    expect([...rows.values()]).toEqual(['Trade night'])
  },
)

test('after attempts that were rejected or never arrived, the next one stores its own input', async () => {
  const save = openTable(['refused', ...AWAY])
  await expect(save('Trade night')).rejects.toThrow('5 updates')
  await expect(save('Trade night')).rejects.toThrow('Failed to fetch')
  expect((await save('Swap meet')).storedBefore).toBeUndefined()
  expect([...rows.values()]).toEqual(['Swap meet'])
})

test('a save is neither retried nor looked up after its member has signed out', async () => {
  let tries = 0
  const saving = startSaveAttempt(startDraft(), 'Trade night').store('events', async () => {
    if (++tries === 2) {
      endMemberSignal()
      // Visitors may not read the table.
      isReadable = null
    }
    throw new TypeError('Failed to fetch')
  })
  saving.catch(() => {})
  await vi.advanceTimersByTimeAsync(20_000)
  await expect(saving).rejects.toThrow('signed out before Holvane had answered')
  expect(tries).toBe(2)
})
