import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, atOnce, asOwner } = await openRaceDatabase()

test('two reports of the same new codes both count', async () => {
  const report = async (codes: string[]): Promise<Call> => [
    await addMember(),
    'select report_missing_cards($1)',
    [codes],
  ]
  const answers = await atOnce(await report(['A-1', 'B-1']), await report(['B-1', 'A-1']))
  expect(errorsOrOk(answers)).toEqual(['ok', 'ok'])
  expect(await asOwner('select occurrences from dozad_missing_cards')).toEqual([
    { occurrences: 2 },
    { occurrences: 2 },
  ])
})
