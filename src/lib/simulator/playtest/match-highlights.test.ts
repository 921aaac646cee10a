import { expect, test } from 'vitest'
import { deriveHighlights } from './match-highlights'
import { summarizeMatch } from './selectors'
import { initialState } from './state'
import { activeDons, cards, createTestGame } from './test-data/create-test-game'

const QUIET = summarizeMatch(initialState()).telemetry

test.each([
  ['player', 'life-zero', { turns: 7 }, ['Clean win — keep iterating on this matchup.']],
  ['player', 'life-zero', { turns: 6 }, ['Match ended in under 7 turns (6).']],
  [
    'enemy',
    'concede',
    { turns: 2, playerLifeRemaining: 1 },
    ['Tough loss — review the deck and try a rematch.'],
  ],
  ['enemy', 'deck-out', { countersUsed: 17 }, ['You decked out.', 'Used 17+ counters on defense.']],
] as const)('the %s wins by %s with %j', (winner, reason, counts, lines) => {
  expect(deriveHighlights(winner, reason, { ...QUIET, ...counts })).toEqual(lines)
})

test('only the first five highlights are shown', () => {
  const counts = { turns: 5, playerLifeRemaining: 1, countersUsed: 15, charactersPlayed: 10, blockersUsed: 3 }
  const lines = deriveHighlights('player', 'deck-out', { ...QUIET, ...counts })
  expect(lines.slice(4)).toEqual(['Played 10+ characters.'])
})

test('the results count what the player did, not the lines that mention it', async () => {
  const game = createTestGame({
    data: { 'Block Event': { type: 'EVENT', cost: 1 } },
    player: {
      hand: cards('Nami', 'Nami#2', 'Nami#3', 'Zoro', 'Ship', 'Block Event'),
      character: cards('Wall'),
      dons: activeDons(6),
    },
    preferences: { aiCounterMode: 'manual' },
  })
  for (const uid of ['Nami', 'Zoro', 'Ship', 'Block Event']) game.send({ type: 'playByType', uid })
  game.send({ type: 'declareAttack', uid: 'Luffy' }, { type: 'engageTarget', uid: 'Kaido' })
  game.send({ type: 'clearBattleLog' }, { type: 'runAiTurn' })
  await game.wait()
  game.send({ type: 'toggleDefenseBlocker', uid: 'Wall' })
  for (const uid of ['Nami#2', 'Nami#3']) game.send({ type: 'toggleDefenseCounter', uid })
  game.send({ type: 'submitPlayerDefense', answer: 'defend' })
  await game.wait()
  expect(summarizeMatch(game.state).telemetry).toMatchObject({
    cardsPlayed: 4,
    charactersPlayed: 2,
    countersUsed: 2,
    blockersUsed: 1,
    donSpent: 6,
    lifeDamageDealt: 1,
  })
})
