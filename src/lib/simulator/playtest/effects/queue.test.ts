/*
 * Raises effects in a test game and checks which way each one goes: resolved at once, skipped, put
 * to the player, or resolved in part for the enemy. Most tests use `raise`, which puts Robin on
 * one side's board with an [On Play] text and sends `enqueueEffectPrompt`; the [Trigger] and Event
 * tests build their own game, because the effect has to start from a Life card or from the hand.
 * Results are read from the log, the toasts, the prompt queue and the zones of both boards.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { BoardSide } from '@/lib/dozad-rules'
import { activeDons, cards, createTestGame, type Scene, uidsIn } from '../test-data/create-test-game'
import { answersOf } from '../test-data/step-answers'

// Vitest runs a function returned by `beforeEach` as a cleanup after the test, and a spy is a
// function. `void` makes the hook return nothing.
beforeEach(() => void vi.spyOn(console, 'log').mockImplementation(() => {}))

/**
 * The entry for `side` is spread last, so a scene adds to Robin's board instead of replacing it:
 * `{ enemy: { dons: activeDons(9) } }` still has Robin in play. The scene's own `data`, however,
 * is replaced whole.
 */
function raise(effect: string, side: BoardSide = 'player', scene: Scene = {}) {
  const game = createTestGame({
    ...scene,
    data: { Robin: { effect: `[On Play] ${effect}` } },
    [side]: { character: cards('Robin'), ...scene[side] },
  })
  game.send({ type: 'enqueueEffectPrompt', timing: 'OnPlay', uid: 'Robin', side })
  return game
}

/**
 * Needs a target to be picked, so it stands for a step that can't run without an answer.
 */
const KO = "K.O. up to 1 of your opponent's Characters."
/**
 * Even a leading "Draw 1 card" must not have run when the player is asked, or resolving the prompt
 * would draw a second time.
 */
const ASKED = { drawn: 0, prompts: 1 }
const DETECTED = 'Effect detected — Resolve [On Play] effect (Robin)'

// Steps run at once only if none of the executable ones needs the player. "Draw 1 card. Then, K.O.
// …" has two executable steps but only one automatic, so the whole effect is queued.
test.each([
  ['Draw 1 card.', 'Effect auto-resolved — OnPlay on Robin', { drawn: 1, prompts: 0 }],
  [
    'If your Leader is [Luffy], draw 2 cards.',
    'Effect auto-resolved — OnPlay on Robin',
    { drawn: 2, prompts: 0 },
  ],
  [
    'If you have 3 or more Life cards, draw 1 card.',
    'Effect skipped — OnPlay on Robin (All conditions failed or no executable steps)',
    { drawn: 0, prompts: 0 },
  ],
  [`Draw 1 card. Then, ${KO}`, DETECTED, ASKED],
  // This effect needs no choice, but this board can't apply it
  ['Trash 2 cards from the top of your deck.', DETECTED, ASKED],
  // Each of these texts says more than its steps do, or has a condition that can't be decided
  ['Draw 3 cards and place 2 cards from your hand at the bottom of your deck.', DETECTED, ASKED],
  [
    'Your opponent chooses one:\n- Draw 1 card.\n- Add 1 card from the top of your deck to the top of your Life cards.',
    DETECTED,
    ASKED,
  ],
  ['You may trash this Character: Draw 1 card.', DETECTED, ASKED],
  ['Draw 1 card if you have 5 or less cards in your hand.', DETECTED, ASKED],
  ['If you have 0 cards in your hand, draw 2 cards.', DETECTED, ASKED],
])("the player's effect: %s", (effect, line, expected) => {
  const game = raise(effect)
  // The whole log is compared, so an extra line, such as one for the draw itself, fails the test.
  expect(game.log).toEqual([line])
  expect({ drawn: game.player.hand.length, prompts: game.state.effectPromptQueue.length }).toEqual(expected)
})

// Steps that need a choice are dropped for the enemy, and the rest still run: of draw and K.O.,
// one is kept and one counted as skipped. An effect whose cost needs a choice is left alone
// entirely, so that its cards aren't drawn for free.
test.each([
  ['Draw 1 card.', 'Effect auto-resolved — OnPlay on Robin', [], 1],
  [
    `Draw 1 card. Then, ${KO}`,
    'AI effect auto-resolved — OnPlay on Robin (1 choice step(s) skipped)',
    ['Enemy activated Robin — drew 1 card'],
    1,
  ],
  [
    KO,
    'AI effect unresolved — OnPlay on Robin (requires choices)',
    ['Enemy Robin effect skipped (needs choices)'],
    0,
  ],
  [
    'You may rest this Character: Draw 2 cards.',
    'AI effect unresolved — OnPlay on Robin (requires choices)',
    ['Enemy Robin effect skipped (needs choices)'],
    0,
  ],
  [
    'You may trash 1 card with a [Trigger] from your hand: Draw 2 cards.',
    'AI effect unresolved — OnPlay on Robin (requires choices)',
    ['Enemy Robin effect skipped (needs choices)'],
    0,
  ],
  [
    'You may rest 1 of your DON!! cards and trash 1 card from your hand: Draw 2 cards.',
    'AI effect unresolved — OnPlay on Robin (requires choices)',
    ['Enemy Robin effect skipped (needs choices)'],
    0,
  ],
  [
    'Play this card.',
    'AI effect unresolved — OnPlay on Robin (requires choices)',
    ['Enemy Robin effect skipped (needs choices)'],
    0,
  ],
])("the enemy's effect never waits for an answer: %s", (effect, line, toasts, drawn) => {
  const game = raise(effect, 'enemy')
  // The empty queue is the point here: a prompt for the enemy would wait for an answer from the
  // player.
  expect([game.log, game.toasts, game.state.effectPromptQueue]).toEqual([[`Enemy ${line}`], toasts, []])
  expect(game.enemy.hand).toHaveLength(drawn)
})

test('an automatic step trashes Life of the named side, and respects the DON!! limit', () => {
  const trashed = raise("Trash up to 1 card from the top of your opponent's Life cards.")
  // The player's single Life card stays, which shows that "your opponent's" is read from the side
  // that raised the effect.
  expect([trashed.player.life.length, uidsIn(trashed.enemy, 'trash')]).toEqual([1, ['Blank#Kaido-life']])

  const ramp = 'Add up to 3 DON!! cards from your DON!! deck rested.'
  const { dons } = raise(ramp, 'enemy', { enemy: { dons: activeDons(9) } }).enemy
  // Nine DON!! leave room for one of the three. The slice starts at the ninth, so exactly two
  // entries also prove a total of ten.
  expect(dons.slice(8).map(({ state }) => state)).toEqual(['active', 'rested'])
})

test('an automatic return of DON!! spares the attached ones', () => {
  const attached = {
    id: 'held',
    state: 'attached',
    attachedToCardUid: 'Luffy',
    attachedToZone: 'leader',
  } as const
  // The cost names two, but only one DON!! is unattached. That one goes back to the DON!! deck,
  // and the one held by the Leader remains.
  const game = raise('DON!! −2: Draw 1 card.', 'player', { player: { dons: [attached, ...activeDons(1)] } })
  expect(game.player.dons).toEqual([attached])
})

// The counts include the drawn card. "Draw 1" leaves that card in hand and Trap in the trash,
// while the last row keeps both in hand. Declining the cost in the third row still uses up the
// [Trigger], so Trap is trashed.
test.each([
  ['Draw 1 card.', 'Draw 1', { hand: 1, trash: 1, character: 0 }],
  ['Play this card.', 'Play Trap', { hand: 0, trash: 0, character: 1 }],
  ['You may trash 1 card from your hand: Play this card.', 'Skip', { hand: 0, trash: 1, character: 0 }],
  ['Draw 1 card and add this card to your hand.', 'Draw 1', { hand: 2, trash: 0, character: 0 }],
])('a used [Trigger] trashes its card unless the effect moves it: %s', (effect, label, expected) => {
  const game = createTestGame({
    data: { Trap: { effect: `[Trigger] ${effect}` } },
    player: { life: cards('Trap') },
  })
  // Taking the card from Life to the hand is what queues the [Trigger] prompt that the next line
  // activates.
  game.send({ type: 'moveCard', uid: 'Trap', from: 'life', to: 'hand' })
  game.send({ type: 'handleEffectPromptAction', id: 'activate' })
  // `finishResolution` may close a resolution with steps still open. Closing it runs `onResolved`,
  // which is where the used card is trashed.
  game.send({ type: 'resolveStep', ...answersOf(game.state).get(label)! }, { type: 'finishResolution' })
  const { hand, trash, character } = game.player
  expect({ hand: hand.length, trash: trash.length, character: character.length }).toEqual(expected)
})

test.each(['Main', 'Counter'])('playing a [%s] Event leaves out its [Trigger]', (timing) => {
  const data = { Gift: { type: 'EVENT', cost: 0, effect: `[${timing}] ${KO} [Trigger] Draw 1 card.` } }
  const game = createTestGame({ data, player: { hand: cards('Gift'), phase: 'main' } })
  game.send({ type: 'playEvent', uid: 'Gift' })
  // Only the K.O. step is there. A `drawCards` step after it would mean that the [Trigger] text
  // had been parsed along with the Event's own.
  expect(game.state.resolution?.request.steps.map(({ kind }) => kind)).toEqual(['koCharacter'])
})

// Trap's draw runs by itself, so Trap is trashed, and the drawn Blank is in hand before Trick
// arrives. Trick needs a target, so no step of it is kept and it stays in hand.
test("the enemy's Life card goes to the trash, too, if its [Trigger] could be used", () => {
  const data = { Trap: { effect: '[Trigger] Draw 1 card.' }, Trick: { effect: `[Trigger] ${KO}` } }
  const game = createTestGame({ data, enemy: { life: cards('Trap', 'Trick') } })
  game.send({ type: 'enemyTakeLife' }, { type: 'enemyTakeLife' })
  expect([uidsIn(game.enemy, 'trash'), uidsIn(game.enemy, 'hand')]).toEqual([
    ['Trap'],
    ['Blank#Kaido-1', 'Trick'],
  ])
})

// The last column is the DON!! left over. A cost is paid only if the effect behind it can run:
// with two DON!!, playing the card leaves one, but the K.O. needs a choice and leaves both.
test.each([
  ['Play this card.', 0, 'character', 0],
  ['DON!! −1: Play this card.', 2, 'character', 1],
  ['DON!! −1: Play this card.', 0, 'hand', 0],
  ['You may trash 1 card from your hand: Play this card.', 2, 'hand', 2],
  [`DON!! −1: ${KO}`, 2, 'hand', 2],
] as const)(
  "the enemy's [Trigger] %s with %i DON!! leaves its card in the %s",
  (effect, dons, zone, left) => {
    const data = { Trap: { effect: `[Trigger] ${effect}` } }
    const game = createTestGame({ data, enemy: { life: cards('Trap'), dons: activeDons(dons) } })
    game.send({ type: 'enemyTakeLife' })
    expect([uidsIn(game.enemy, zone), game.enemy.dons.length]).toEqual([['Trap'], left])
  },
)

// The [DON!! x1] tag isn't parsed as a step, so the draw alone would look automatic. `isGated`
// finds the tag right before [When Attacking] and empties the automatic steps, which makes zero of
// one.
test('a tag before the timing may forbid the effect, so the player is asked', () => {
  const data = { Robin: { effect: '[DON!! x1] [When Attacking] Draw 1 card.' } }
  const game = createTestGame({ data, player: { character: cards('Robin') } })
  game.send({ type: 'enqueueEffectPrompt', timing: 'WhenAttacking', uid: 'Robin' })
  expect([game.player.hand, game.state.effectPromptQueue.length]).toEqual([[], 1])
})

test('new DON!! are rested if the effect says so', () => {
  const { dons } = raise('Add up to 1 DON!! card from your DON!! deck and rest it.').player
  // `toMatchObject` also compares the array's length, so exactly one DON!! was added.
  expect(dons).toMatchObject([{ state: 'rested' }])
})

// A `raw` step appears only where words are left over, as with placing a card after the draw.
// [Once Per Turn] is stripped before that check, so the last row gets no manual step.
test.each([
  ['Draw 1 card and place 1 card from your hand at the bottom of your deck.', ['drawCards', 'raw']],
  ['Play this Character card from your trash rested.', ['playThisCard']],
  [`[Once Per Turn] DON!! −1: ${KO}`, ['returnDon', 'koCharacter']],
])('the player resolves an effect that the automatic steps do not fully cover: %s', (effect, kinds) => {
  const game = raise(effect)
  game.send({ type: 'handleEffectPromptAction', id: 'resolve' })
  expect(game.state.resolution?.request.steps.map(({ kind }) => kind)).toEqual(kinds)
})
