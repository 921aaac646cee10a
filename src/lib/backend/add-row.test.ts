import { expect, test } from 'vitest'
import { prepareRow } from './add-row'

const DUPLICATE = {
  code: '23505',
  message: 'duplicate key value violates unique constraint "events_pkey"',
}

/** A table on a bad line: after each try, the next word says what became of it. */
function openTable(fates: string[], mayCorrect = true) {
  const rows = new Map<string, string>()
  const delayed: (() => void)[] = []
  const row = prepareRow()
  const ok = (ids: string[] = []) => ({ data: ids, error: null })
  const send = (text: string) =>
    row.store({
      insert: async () => {
        const fate = fates.shift()
        if (fate === 'late') delayed.push(() => rows.set(row.id, text))
        if (fate === 'late' || fate === 'gone') throw new Error('Failed to fetch')
        for (const arrive of delayed.splice(0)) arrive()
        if (rows.has(row.id)) return { data: null, error: DUPLICATE }
        rows.set(row.id, text)
        if (fate === 'unanswered') throw new Error('Failed to fetch')
        return ok()
      },
      correct: async () => {
        if (!rows.has(row.id) || (!mayCorrect && rows.get(row.id) !== text)) return ok()
        rows.set(row.id, text)
        return ok([row.id])
      },
    })
  return { send, read: () => [...rows.values()] }
}

test.each([[['gone']], [['unanswered']], [['late']]])(
  'a first try that is %s leaves one row, as it was sent last',
  async (fates) => {
    const { send, read } = openTable(fates)
    await expect(send('₱9,000')).rejects.toThrow('Failed to fetch')
    await send('₱900')
    expect(read()).toEqual(['₱900'])
  },
)

test('what nobody may change stays, and the page says so', async () => {
  const { send, read } = openTable(['unanswered'], false)
  await expect(send('Hi')).rejects.toThrow('Failed to fetch')
  await expect(send('Hello')).rejects.toThrow('Your first try was stored after all')
  await send('Hi')
  expect(read()).toEqual(['Hi'])
})
