import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, insert, asOwner, atOnce } = await openRaceDatabase()

test('of seven scans, five are stored', async () => {
  const scan: Call = [await addMember(), `insert into pregrade_scans (metadata) values ('{}')`]
  const results = errorsOrOk(await atOnce(...Array.from({ length: 7 }, () => scan)))
  expect(results.sort()).toEqual([...Array(2).fill('MONTHLY_LIMIT_REACHED'), ...Array(5).fill('ok')])
})

test('concurrent refinements of both sides are stored, and none survives a deletion', async () => {
  const user_id = await addMember()
  const id = await insert('pregrade_scans', { user_id })
  const refine = (side: string): Call => [
    user_id,
    `select refine_pregrade_centering($1, $2, '{}')`,
    [id, side],
  ]
  const read = async () =>
    (await asOwner('select metadata from pregrade_scans where id = $1', [id]))[0]?.metadata

  await atOnce(refine('front'), refine('back'))
  expect(await read()).toMatchObject({ centeringRefinements: { front: {}, back: {} } })
  const deletion: Call = [user_id, 'select delete_pregrade_scan($1)', [id]]
  expect(errorsOrOk(await atOnce(deletion, refine('back')))).toEqual(['ok', 'Scan not found.'])
  expect(await read()).toEqual({})
})
