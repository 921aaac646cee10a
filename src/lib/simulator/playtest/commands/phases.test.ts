import { expect, test } from 'vitest'
import type { AttackRestriction } from '@/lib/simulator/engine/board'
import { activeDons, cards, createTestGame } from '../test-data/create-test-game'

const FIRST_TURN = { turn: 1, phase: 'refresh', firstTurnConsumed: false } as const

test.each([
  [true, 'First player does not draw on their first turn.', 'DON!! Phase: +1 (first turn). → Main'],
  [false, 'Drew 1. → DON!!', 'DON!! Phase: +2. → Main'],
])('each phase runs once in a first turn (going first: %s)', (firstPlayer, draw, don) => {
  const game = createTestGame({ player: { ...FIRST_TURN, firstPlayer } })
  game.send({ type: 'refreshPhase' }, { type: 'drawPhase' }, { type: 'donPhase' }, { type: 'drawPhase' })
  expect(game.toasts).toEqual([
    'Refresh Phase complete. → Draw',
    draw,
    don,
    'Draw already completed this turn.',
  ])
  expect([game.player.phase, game.state.auditLog[0]?.code]).toEqual(['main', 'PHASE_ALREADY_DONE'])
})

test.each([
  [0, { hand: 0, dons: 1 }],
  [1, { hand: 1, dons: 2 }],
])('Next Turn from turn %i gives the first player %j', async (turn, gains) => {
  const game = createTestGame({ player: { ...FIRST_TURN, turn } })
  game.send({ type: 'nextTurn' })
  expect(game.state.confirmation?.body).toBe('Will run: Refresh → Draw 1 → DON!! +2.')
  game.send({ type: 'answerConfirm', confirmed: true })
  await game.wait()
  expect(game.player).toMatchObject({ turn: turn + 1, phase: 'main' })
  expect({ hand: game.player.hand.length, dons: game.player.dons.length }).toEqual(gains)
})

test('switching to the enemy and back makes all phases available again', () => {
  const done = { phase: 'main', refreshDone: true, drawDone: true, donDone: true } as const
  const game = createTestGame({ player: { ...FIRST_TURN, ...done } })
  game.send({ type: 'switchTurnOwner' }, { type: 'switchTurnOwner' })
  game.send({ type: 'refreshPhase' }, { type: 'drawPhase' }, { type: 'donPhase' })
  expect(game.player).toMatchObject({ turn: 2, phase: 'main', hand: [{}], dons: [{}, {}] })
})

test('the end of the turn lifts old restrictions and takes the DON!! back', () => {
  const since = (appliedAtOwnerTurn: number): AttackRestriction => ({
    ownerSide: 'player',
    appliedAtOwnerTurn,
    sourceName: 'Perona',
    duration: 'until next turn',
    expiresAt: 'ownerNextEndPhase',
  })
  const character = cards('Zoro', 'Nami').map((card, index) => ({
    ...card,
    cannotAttackUntil: since(2 + index),
  }))
  const game = createTestGame({ player: { character, dons: activeDons(2) } })
  game.send({ type: 'declareAttack', uid: 'Zoro' }, { type: 'attachDon', uid: 'Luffy', count: 2 })
  game.send({ type: 'handlePlayerEndTurn', source: 'phase-hud-end' })

  expect(game.log.slice(1)).toEqual([
    'You ended turn',
    'Attack restriction expired on Zoro (from Perona).',
    'Attached DON!! released (2) — power bonus ends.',
  ])
  expect(game.player.character.map((card) => Boolean(card.cannotAttackUntil))).toEqual([false, true])
  expect(game.toasts).toEqual([
    'This Character cannot attack — restricted by Perona (until next turn).',
    'Auto AI is off.',
  ])
})

test.each([
  ['main', { type: 'runAiTurn' }, 1],
  ['main', { type: 'switchTurnOwner' }, 1],
  ['end', { type: 'runAiTurn' }, 0],
] as const)(
  'leaving the %s phase with %j takes the DON!! back and raises %i effects',
  (phase, command, count) => {
    const data = {
      Luffy: { type: 'LEADER', effect: "[End of Your Turn] Rest 1 of your opponent's Characters." },
    }
    const game = createTestGame({ data, player: { phase, dons: activeDons(1) } })
    game.send({ type: 'attachDon', uid: 'Luffy' }, { type: 'declareAttack', uid: 'Luffy' }, command)
    expect(game.player).toMatchObject({ phase: 'end', dons: [{ state: 'rested' }] })
    expect(game.state.attackerSel).toBeNull()
    expect(game.state.effectPromptQueue).toHaveLength(count)
  },
)

test.each([
  [{ state: { turnOwner: 'enemy' } }, 'blocked: activePlayer not player', 'main'],
  [{ enemy: { leader: null } }, 'blocked: no enemy deck loaded', 'end'],
] as const)('with %j no computer turn follows', (scene, status, phase) => {
  const game = createTestGame({ ...scene, preferences: { autoAiAfterEnd: true } })
  game.send({ type: 'endTurnAndContinue' })
  expect([game.state.lastAutoAiDispatch, game.player.phase, game.state.aiThinking]).toEqual([
    status,
    phase,
    false,
  ])
})
