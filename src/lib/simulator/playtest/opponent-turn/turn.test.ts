/*
 * Plays whole enemy turns on a small test game and checks them from outside, through the log, the
 * decision trail, the boards and the question that the player has to answer. The helper ends the
 * player's turn and waits until the enemy stops; a test then sends the answers and waits again.
 * The last group replaces the attack choice of a difficulty level to show how a turn copes with a
 * faulty one.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'
import { chooseAiAction } from '@/lib/dozad-ai/attack-choice'
import { getAiProfile } from '@/lib/dozad-ai/profiles'
import type { Command } from '../commands/command'
import { describeDefense } from '../defense-options'
import { currentQuestion, summarizeMatch } from '../selectors'
import { activeDons, cards, createTestGame, type Scene, uidsIn } from '../test-data/create-test-game'

// The spies sit on a shared profile object and on the console, so without this a broken attack
// choice would leak into the next test.
afterEach(() => vi.restoreAllMocks())

const ACCEPT: Command = { type: 'submitPlayerDefense', answer: 'accept' }
const DEFEND: Command = { type: 'submitPlayerDefense', answer: 'defend' }
const CHOICE = "K.O. up to 1 of your opponent's Characters."

/** Plays the enemy's turn up to the first question for the player, or to its end. */
async function enemyTurn(scene: Scene = {}) {
  // The scene's own preferences are spread last, so a test can override the automatic start.
  const game = createTestGame({ ...scene, preferences: { autoAiAfterEnd: true, ...scene.preferences } })
  game.send({ type: 'handlePlayerEndTurn', source: 'phase-hud-end' })
  await game.wait()
  return game
}

test('a first turn draws, gains one DON!!, plays, makes no attack and hands back', async () => {
  const game = await enemyTurn({ enemy: { turn: 1, hand: cards('Zoro', 'Nami') } })
  expect(game.log).toEqual([
    'You ended turn',
    'Enemy AI started turn',
    'Enemy refreshed board',
    'Enemy drew 1 card',
    'Enemy added +1 DON!!',
    'Enemy played Nami (cost 1)',
    'Enemy Legal actions considered: 1 · Illegal actions filtered: 4',
    'Enemy ended turn',
    'Your turn started.',
    'Refresh complete.',
    'You drew 1 card.',
    'You gained +2 DON!!.',
    'Your Main Phase.',
  ])
  // The last trail entry is the one for the end of the turn, so the result of the combat is the
  // one before it.
  expect(game.state.aiDecisionTrail.at(-2)?.reason).toMatch(
    /^no legal attackers \(2 probed: Kaido=validator: NO_ATTACK_TURN_1/,
  )
  // Both turn numbers have gone up by one: the enemy's from 1 when its turn closed, the player's
  // when the new turn started.
  expect(game.state).toMatchObject({
    turnOwner: 'player',
    aiThinking: false,
    lastAutoAiDispatch: 'called: completed (phase-hud-end)',
    boards: { player: { turn: 4, phase: 'main' }, enemy: { turn: 2, phase: 'end' } },
  })
})

test('"AI Turn" ends the first turn, and the next one brings the player a card and two DON!!', async () => {
  // The player's first turn is still open here. The handover raises the turn to 2 before the draw
  // and DON!! steps ask whether this is the opening turn, so neither is reduced.
  const game = createTestGame({ player: { turn: 1, firstTurnConsumed: false }, enemy: { turn: 1 } })
  game.send({ type: 'runAiTurn' })
  await game.wait()
  expect([game.player.hand.length, game.player.dons.length]).toEqual([1, 2])
})

test('the most expensive Character is played first, then the Stage, then a useful Event', async () => {
  // Dud costs nothing and could always be paid for, but it has no [On Play] effect, so its absence
  // from the plays shows that rankEvents drops it.
  const data = {
    Gift: { type: 'EVENT', cost: 1, effect: '[On Play] Draw 1 card.' },
    Dud: { type: 'EVENT', cost: 0, effect: '[Counter] Draw 1 card.' },
  }
  // The hand is listed in the reverse of the expected order, so the plays can't simply follow the
  // hand. The first turn adds one DON!! to these five, which gives six to spend.
  const enemy = { turn: 1, hand: cards('Dud', 'Gift', 'Ship', 'Nami', 'Zoro'), dons: activeDons(5) }
  const game = await enemyTurn({
    data,
    enemy,
    preferences: { aiProfile: 'hard', afterAiMode: 'stop-refresh' },
  })
  const trail = game.state.aiDecisionTrail
  expect(trail.map(({ action }) => action).filter((action) => action.startsWith('play'))).toEqual([
    'play character: Zoro',
    'play character: Nami',
    'play stage: Ship',
    'play event: Gift',
  ])
  expect(trail.find(({ action }) => action === 'hard-main-summary')?.reason).toMatch(/^chars=2 ev=1 stg=1 /)
  // In this mode the handover stops after the refresh, so the player has neither drawn nor gained
  // DON!!.
  expect(game.player).toMatchObject({ phase: 'refresh', refreshDone: true, hand: [], dons: [] })
})

test('a Leader whose text forbids it to attack stays active and gets no DON!!', async () => {
  const { enemy } = await enemyTurn({
    data: { Kaido: { type: 'LEADER', power: 5000, effect: 'This Leader cannot attack.' } },
  })
  expect([enemy.leader?.rested, enemy.turn]).toEqual([false, 4])
  // These are the two DON!! gained in this turn. With no legal attacker to offer, the allocator
  // has nobody to attach them to, and both stay active.
  expect(enemy.dons).toMatchObject([{ state: 'active' }, { state: 'active' }])
})

describe('an attack', () => {
  // The enemy spends all its DON!! on playing a card, so its Leader attacks with its printed power
  const scene = (power: number, player: Scene['player'], effect?: string): Scene => ({
    data: {
      Kaido: { type: 'LEADER', power, effect },
      Two: { cost: 2 },
      Guard: { power: 4000, effect: `[Blocker]\n[On K.O.] ${CHOICE}` },
    },
    enemy: { hand: cards('Two') },
    player,
  })
  const counter: Command = { type: 'toggleDefenseCounter', uid: 'Nami' }
  const block = (uid: string): Command => ({ type: 'toggleDefenseBlocker', uid })

  // Each row gives the attacker's power, the answer, a log line, the Life left out of one, and the
  // player's trash. A tie goes to the attacker: 5000 against 5000 hits, and so does 6000 against a
  // Leader raised to 5000 + 1000. The same counter stops an attack of 5000. In the last row Guard
  // has 4000 + 1000 against 5000, another tie, so the blocker is K.O.'d and lies in the trash with
  // the counter card, while the Life stays at 1.
  test.each<[number, Command[], string, number, string[]]>([
    [5000, [ACCEPT], 'Leader took 1 damage (life → hand)', 0, []],
    [4000, [ACCEPT], 'Enemy Attack failed — Kaido 4000 vs your Leader 5000. No damage.', 1, []],
    [5000, [counter, DEFEND], 'Countered with +1000 (6000 vs 5000) — attack blocked.', 1, ['Nami']],
    [
      6000,
      [counter, DEFEND],
      'Counters insufficient (+1000). Leader took 1 damage (life → hand)',
      0,
      ['Nami'],
    ],
    [6000, [block('Wall'), DEFEND], 'Wall blocked and survived (7000 vs 6000).', 1, []],
    [
      5000,
      [block('Guard'), counter, DEFEND],
      'Effect detected — Resolve [On K.O.] effect (Guard)',
      1,
      ['Guard', 'Nami'],
    ],
  ])("of %i power is resolved by the player's answer (%#)", async (power, answer, line, life, trash) => {
    // All rows share this player's side, so only the power and the answer make the difference.
    const game = await enemyTurn(scene(power, { hand: cards('Nami'), character: cards('Wall', 'Guard') }))
    game.send(...answer)
    await game.wait()
    expect(game.log).toContain(line)
    expect([game.player.life.length, uidsIn(game.player, 'trash')]).toEqual([life, trash])
  })

  test('that is Unblockable offers only counters, and with Double Attack wins against one Life', async () => {
    const player = { hand: cards('Nami', 'Zoro'), character: cards('Wall') }
    const game = await enemyTurn(scene(6000, player, '[Unblockable] [Double Attack]'))
    game.send(counter)
    // Wall could block an ordinary attack but isn't offered here. The chosen counter lifts the
    // defense from 5000 to 6000, which only equals the attack, so 1 more is missing.
    expect(describeDefense(game.state, game.state.pendingDefense!)).toMatchObject({
      blockers: [],
      counters: [{ uid: 'Nami', value: 1000 }],
      defense: 6000,
      missing: 1,
    })
    game.send(ACCEPT)
    await game.wait()
    // The first damage takes the only Life and the second one wins the match. The turn still
    // passes to the player, and the enemy no longer counts as thinking.
    expect(game.state).toMatchObject({ matchWinner: 'enemy', turnOwner: 'player', aiThinking: false })
  })

  test('waits until the Trigger of the last one is answered', async () => {
    const data = { Trap: { effect: `[Trigger] ${CHOICE}` } }
    // Zoro provides a second attack; without it no further defense question could follow the
    // Trigger.
    const game = await enemyTurn({
      data,
      player: { life: cards('Trap') },
      enemy: { character: cards('Zoro') },
    })
    game.send(ACCEPT)
    await game.wait()
    // While the Trigger is open, no defense may be pending. The next attack is asked about only
    // after the effect was activated and its resolution closed.
    expect([currentQuestion(game.state), game.state.pendingDefense]).toEqual(['prompt', null])
    game.send({ type: 'handleEffectPromptAction', id: 'activate' })
    expect(currentQuestion(game.state)).toBe('resolution')
    game.send({ type: 'closeResolution' })
    expect(currentQuestion(game.state)).toBe('defense')
  })

  test('is the last one if the player concedes, and the results count no further turn', async () => {
    const game = await enemyTurn({ enemy: { character: cards('Zoro') } })
    game.send({ type: 'concede' })
    expect(currentQuestion(game.state)).toBe('results')
    await game.wait()
    // The summary keeps turn 3, in which the player conceded, although the player's own turn
    // number has reached 4 by the end of the test.
    expect(summarizeMatch(game.state).telemetry).toMatchObject({ turns: 3, playerLifeRemaining: 1 })
    game.send({ type: 'closeResults' })
    await game.wait()
    expect([currentQuestion(game.state), game.state.turnOwner, game.player.turn]).toEqual([null, 'player', 4])
  })

  test('is dropped with its turn by a reset, without an error', async () => {
    const game = await enemyTurn()
    // The final answer arrives when its question is already gone. It must have no effect, so the
    // Life stays at 1 and the reset's message is the only toast.
    game.send({ type: 'resetBoard', side: 'enemy' }, { type: 'answerConfirm', confirmed: true }, ACCEPT)
    await game.wait()
    expect([game.state.aiThinking, currentQuestion(game.state), game.player.life.length]).toEqual([
      false,
      null,
      1,
    ])
    expect(game.toasts).toEqual(['Enemy side reset.'])
  })
})

describe('a faulty difficulty level', () => {
  const chooseAttack = () => vi.spyOn(getAiProfile('normal'), 'chooseAttack')

  test('ends the turn if it throws, and the resumed turn does not draw again', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    // The error strikes in combat, after the draw and the DON!! gain, so a resumed turn that
    // repeated them would show in the counts below.
    chooseAttack().mockImplementation(() => {
      throw new Error('broken')
    })
    const game = await enemyTurn()
    expect(game.toasts).toEqual(['AI turn failed — check console.'])
    expect(game.state).toMatchObject({ turnOwner: 'enemy', aiThinking: false, aiCurrentPhase: null })
    // Taken before the resumed run, which fails in the same way because the spy is still active.
    const { hand, dons } = game.enemy
    game.send({ type: 'runAiTurn' })
    await game.wait()
    expect([game.enemy.hand.length, game.enemy.dons.length]).toEqual([hand.length, dons.length])
  })

  test('is reported if it passes over a legal attack', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
    // The real choice is computed and only its result removed, so the evaluation still lists Kaido
    // as an attacker that connects while no attack is made.
    chooseAttack().mockImplementation((input) => ({ ...chooseAiAction(input), chosen: null }))
    const game = await enemyTurn()
    expect(game.log.join('\n')).toContain(
      '[REGRESSION] AI ended combat with 0 attacks despite 1 legal attacker(s)',
    )
    expect(warn).toHaveBeenCalledWith(expect.stringMatching(/^║ {2}• Kaido\[leader\] .* — CONNECTS$/))
  })

  test('cannot attack with a card that it was not offered', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    // In its first turn the enemy may not attack, so Kaido isn't offered. The mock slips it back
    // in as an active Leader in turn 2, which makes the real choice pick it.
    const leader = { uid: 'Kaido', name: 'Kaido', rested: false, basePower: 5000, attachedDon: 0, meta: {} }
    chooseAttack().mockImplementation((input) =>
      chooseAiAction({ ...input, self: { ...input.self, leader, turn: 2 } }),
    )
    const game = await enemyTurn({ enemy: { turn: 1 } })
    // Eight attempts are refused and recorded, the player keeps the Life, and the turn still ends
    // instead of looping on.
    expect(game.state.auditLog.filter(({ code }) => code === 'AI_SCORER_BYPASS')).toHaveLength(8)
    expect([game.player.life.length, game.state.turnOwner]).toEqual([1, 'player'])
  })
})
