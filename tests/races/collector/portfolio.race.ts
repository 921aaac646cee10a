import { expect, test } from 'vitest'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { refreshSnapshot, saveShare } from '@/lib/collector/portfolio/share/own-share.server'
import { readPublicShare } from '@/lib/collector/portfolio/share/public-share.server'
import { ShareInput } from '@/lib/collector/portfolio/share/share-schema'
import { runAppInRace } from '../app-in-race.ts'
import { openRaceDatabase } from '../race-database.ts'

const track = await openRaceDatabase()
const { addMember, insert, asOwner } = track
const { together, overtaken } = await runAppInRace(track)

async function addCollector() {
  const caller = { userId: await addMember(), supabase: supabaseAdmin }
  for (const game of ['pokemon', 'gundam']) {
    await insert('portfolio_holdings', {
      user_id: caller.userId,
      game,
      card_code: 'X-1',
      card_name: game,
      quantity: 1,
    })
  }
  return { caller, share: (choice = {}) => saveShare(ShareInput.parse(choice), caller) }
}

test('two first saves of a share end with the same link', async () => {
  const { caller, share } = await addCollector()
  const answers = await together('portfolio_shares', share, share)
  const [stored] = await asOwner('select share_token from portfolio_shares where user_id = $1', [
    caller.userId,
  ])
  const answer = { ok: true, shareToken: stored?.share_token }
  expect(answers).toEqual([answer, answer])
})

test('a refresh does not bring back the cards that a save has hidden meanwhile', async () => {
  const { caller, share } = await addCollector()
  const { shareToken } = await share()
  const refresh = overtaken(
    () => refreshSnapshot(caller),
    () => share({ includedGames: ['gundam'] }),
  )
  await expect(refresh).rejects.toThrow('The share link has just changed')
  expect(await readPublicShare(shareToken, Date.now())).toMatchObject({ items: [{ game: 'gundam' }] })
})
