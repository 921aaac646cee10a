/*
 * Opens resolutions from hand-built steps, without parsing any text, and answers them by the
 * labels of their buttons. `resolve` sends `openResolution` and returns the game with helpers:
 * `choose` finds the answer behind a label and sends it as `resolveStep`, which moves the
 * resolution on to its next step. The first group checks how steps follow, skip or refuse; the
 * second checks what each dialog offers and what its answers do to the boards and the log.
 */
import { describe, expect, test } from 'vitest'
import type { GuidedStep, GuidedStepKind, StepBase, StepFields } from '@/lib/simulator/effect-text/steps'
import { activeDons, cards, createTestGame, type Scene, uidsIn } from '../test-data/create-test-game'
import { answersOf, dialogAtHand } from '../test-data/step-answers'
import { summarySentence } from './outcomes'

/**
 * The given fields come last, so a test can override the defaults, such as `raw` where the wording
 * matters. The cast is needed because TypeScript can't tie a generic `Kind` to one member of the
 * union.
 */
function step<Kind extends GuidedStepKind>(kind: Kind, fields: StepFields[Kind] & Partial<StepBase>) {
  return { kind, optional: false, confidence: 1, raw: '', ...fields } as GuidedStep
}

function resolve(steps: GuidedStep[], scene: Scene = {}) {
  const game = createTestGame(scene)
  // A follow-up with a visible trace: each run adds one DON!! to the enemy and one line to the
  // log, so a test can count the runs.
  const onResolved = { type: 'addDon', side: 'enemy', n: 1 } as const
  game.send({
    type: 'openResolution',
    request: { cardName: 'Robin', timing: '[OnPlay]', effectText: '', steps, onResolved },
  })
  // Computed anew on each call, since the answers change with every step and every pick.
  const offered = () => answersOf(game.state)
  return Object.assign(game, {
    offered: () => [...offered().keys()],
    outcomes: () => game.state.resolution?.outcomes,
    choose(...labels: string[]) {
      for (const label of labels) {
        // Fails with the list of offered labels. Without it, an unknown label would send an action
        // with no answer in it.
        expect([...offered().keys()]).toContain(label)
        game.send({ type: 'resolveStep', ...offered().get(label)! })
      }
    },
  })
}

const DRAW = step('drawCards', { n: 1 })
const LASTING = { duration: 'endOfTurn', durationLabel: 'this turn' } as const

describe('the walk through the steps', () => {
  // Each later step depends on the one before, so a single refusal runs down the chain. "It rains"
  // can't be evaluated, so the player has to mark it as passed or failed.
  const chain = [
    step('restDon', { n: 1 }),
    step('conditionCheck', {
      text: 'If it rains',
      condition: { kind: 'raw', raw: 'it rains' },
      requiresPrevious: true,
    }),
    { ...DRAW, requiresPrevious: true },
  ]

  // A skipped cost skips the condition, and the skipped condition in turn skips the draw. One
  // executed step is enough for "Effect resolved.", even if the condition then fails.
  test.each([
    [['Skip'], ['skipped', 'skipped', 'skipped'], 'Effect skipped.', 'finished — no action taken.'],
    [
      ['Rest 1 DON!!', 'Mark Failed'],
      ['executed', 'condition_failed', 'skipped'],
      'Effect resolved.',
      'resolved.',
    ],
    [
      ['Rest 1 DON!!', 'Mark Passed', 'Draw 1'],
      ['executed', 'executed', 'executed'],
      'Effect resolved.',
      'resolved.',
    ],
  ])('a chain answered with %j', (labels, outcomes, sentence, lastWords) => {
    const game = resolve(chain, { player: { dons: activeDons(1) } })
    game.choose(...labels)
    expect([game.outcomes(), summarySentence(game.outcomes()!)]).toEqual([outcomes, sentence])
    // All steps have ended by now, so the last words come from the outcomes and not from the fixed
    // "skipped." for open steps.
    game.send({ type: 'finishResolution' })
    expect(game.log).toContain(`Robin [OnPlay] ${lastWords}`)
  })

  test('rested DON!! are given, as many as the effect allows', () => {
    // The first DON!! stays active, so it must be passed over: one pick of Luffy attaches the two
    // rested ones.
    const dons = activeDons(3).map((don, place) => (place > 0 ? { ...don, state: 'rested' as const } : don))
    const game = resolve([step('giveRestedDon', { upTo: 2 })], { player: { dons } })
    game.choose('Luffy')
    expect(game.player.dons.map(({ state }) => state)).toEqual(['active', 'attached', 'attached'])
  })

  // The player starts with one Life card and has two after the first step. "1 or less" therefore
  // fails and "2 or more" passes; evaluated when the effect opened, both would come out the other
  // way round.
  test('a condition sees the board as the step before left it', () => {
    const game = resolve([
      step('deckTopToLife', { n: 1, allowUpTo: true }),
      { ...DRAW, condition: { kind: 'lifeAtMost', n: 1, raw: '' } },
      { ...DRAW, condition: { kind: 'lifeAtLeast', n: 2, raw: '' } },
    ])
    game.choose('Add 1')
    expect(game.log).toEqual([
      'Moved 1 card from Deck to Life.',
      'Robin: If you have 1 or less Life. Condition not satisfied. Step 2 skipped.',
      'Robin: If you have 2 or more Life. Condition passed.',
    ])
    // A passed condition doesn't carry out its step. The draw still waits for the player.
    expect(game.offered()).toEqual(['Draw 1', 'Skip'])
  })

  // The second action finds no resolution and so no `onResolved`. A repeated click would otherwise
  // give the enemy another DON!!.
  test.each([
    ['finishResolution', ['Robin [OnPlay] skipped.']],
    ['closeResolution', []],
  ] as const)('%s sent twice with open steps starts the follow-up only once', (type, lines) => {
    const game = resolve([DRAW])
    game.send({ type }, { type })
    expect(game.log).toEqual([...lines, 'Enemy gained +1 DON!!'])
  })

  // The rows fail for different reasons: no rested DON!!, ten DON!! already in play, an empty deck
  // and an occupied Stage area. Only the one at the DON!! limit shows no toast.
  test.each([
    [step('giveRestedDon', { upTo: 1 }), 'Luffy', { dons: activeDons(1) }, ['No rested DON!! available.']],
    [step('attachDon', { n: 1, state: 'rested' }), 'Add 1 rested DON!!', { dons: activeDons(10) }, []],
    [DRAW, 'Draw 1', { deck: [] }, ['Deck is empty — cannot draw.']],
    [
      step('playFromTrash', { upTo: 1, filter: {}, enterState: 'default', rested: false }),
      'Ship',
      { stage: cards('Ship#1'), trash: cards('Ship#2') },
      ['Stage area full.'],
    ],
  ])('a $0.kind that is not possible stays open and logs nothing', (refused, label, player, toasts) => {
    const game = resolve([refused], { player })
    game.choose(label)
    // An empty list, as opposed to `undefined`, means that the resolution is still open at its
    // first step. The log is empty because an action's lines are written only after its operation
    // has succeeded.
    expect([game.outcomes(), game.log, game.toasts]).toEqual([[], [], toasts])
  })
})

describe('the dialogs', () => {
  // Zoro costs 3, so he is a target at a limit of 3 but not at 2. There are no DON!! on either
  // side, which is why the DON!! steps below offer nothing.
  const field = {
    player: { character: cards('Nami'), hand: cards('Ship'), trash: cards('Zoro#1') },
    enemy: { character: cards('Zoro', 'Wall') },
  }
  const power = { upTo: 1, delta: -2000, ...LASTING, allowLeader: false, leaderOnly: false }

  // An empty list means that nothing but Skip is offered. The opponent's Leader can be rested only
  // if the step is `leaderOnly` or its `raw` text names the Leader, while Luffy is offered among
  // "your" cards without either. A power change on "self" needs no target, so it has a single
  // button.
  test.each([
    [step('koCharacter', { upTo: 1, targetSide: 'any', maxCost: 3 }), ['Nami', 'Zoro']],
    [step('koCharacter', { upTo: 1, targetSide: 'opponent', maxCost: 2 }), ['Continue']],
    [step('rest', { upTo: 1, targetSide: 'your' }), ['Luffy', 'Nami']],
    [step('rest', { upTo: 1, targetSide: 'opponent', leaderOnly: true }), ['Kaido']],
    [
      step('rest', {
        upTo: 1,
        targetSide: 'opponent',
        raw: "Rest 1 of your opponent's Leader or Characters",
      }),
      ['Kaido', 'Zoro', 'Wall'],
    ],
    [step('modifyPower', { ...power, targetSide: 'any' }), ['Nami', 'Zoro', 'Wall']],
    [step('modifyPower', { ...power, targetSide: 'opponent', allowLeader: true }), ['Kaido', 'Zoro', 'Wall']],
    [step('modifyPower', { ...power, targetSide: 'self' }), ['Apply -2000 power (this turn)']],
    [step('addCardFromTrashToHand', { upTo: 1, filter: { maxCost: 2 } }), []],
    [step('restDon', { n: 1 }), []],
    [step('lifeToFaceUp', { n: 1, targetSide: 'owner' }), ['Reveal Top Life']],
    [step('setActiveDon', { n: 1, targetSide: 'owner' }), []],
  ])('$0.kind offers $1', (offering, labels) => {
    expect(resolve([offering], field).offered()).toEqual([...labels, 'Skip'])
  })

  // The side in each row is where the card must end up: with its owner, whoever resolves the
  // effect. Amounts are capped by what is there, so trashing two cards from a hand of one asks for
  // "1/1".
  test.each([
    [
      step('koCharacter', { upTo: 1, targetSide: 'any' }),
      'Zoro',
      'enemy',
      'trash',
      { name: 'Zoro' },
      "K.O.'d opponent Character Zoro (cost 3) → Trash.",
    ],
    [
      step('bounceToHand', { upTo: 1, targetSide: 'any' }),
      'Wall',
      'enemy',
      'hand',
      { name: 'Wall' },
      "Returned Wall to opponent's hand.",
    ],
    [
      step('moveCharacterToLife', { upTo: 1, targetSide: 'any', destinationChoice: 'top', faceUp: true }),
      'Nami: Top of Life',
      'player',
      'life',
      { name: 'Nami', revealed: true },
      "Moved Nami to the top of owner's Life face-up.",
    ],
    [
      step('returnToDeck', { upTo: 1, targetSide: 'any', destination: 'either' }),
      "Zoro: Place on top of owner's deck",
      'enemy',
      'deck',
      { name: 'Zoro' },
      "Placed Zoro on top of opponent's deck.",
    ],
    [
      step('disableAttacker', {
        upTo: 1,
        targetSide: 'any',
        duration: 'until end of turn',
        expiresAt: 'endOfTurn',
      }),
      'Zoro',
      'enemy',
      'character',
      { cannotAttackUntil: { ownerSide: 'enemy', appliedAtOwnerTurn: 3 } },
      'Zoro cannot attack (until end of turn).',
    ],
    [
      step('lifeTopToTrash', { n: 3, targetSide: 'opponent' }),
      'Trash Top Life',
      'enemy',
      'trash',
      { uid: 'Blank#Kaido-life' },
      'Trashed top Life card.',
    ],
    [
      step('handToLife', { upTo: 1, destination: 'top' }),
      'Ship',
      'player',
      'life',
      { name: 'Ship' },
      'Sent "Ship" from hand → top of Life.',
    ],
    [
      step('trashFromHand', { n: 2, targetSide: 'your' }),
      'Confirm Trash (1/1)',
      'player',
      'trash',
      { name: 'Ship' },
      'Trashed Ship from your hand.',
    ],
    [
      step('selectFromTrashPlayOrLife', { upTo: 1, filter: {}, lifePosition: 'top' }),
      'Zoro: Add to Top Life',
      'player',
      'life',
      { name: 'Zoro', revealed: true },
      'Added Zoro from Trash to top of Life face-up.',
    ],
  ] as const)('$0.kind answered with $1', (acting, label, side, zone, first, line) => {
    const game = resolve([acting], field)
    game.choose(label)
    // Index 0 is the top of a zone, so this also tells "top" from "bottom" for Life and deck.
    expect(game.state.boards[side][zone][0]).toMatchObject(first)
    expect([game.log[0], game.outcomes()]).toEqual([line, ['executed']])
  })

  // The cards A, B, C go back one at a time, each on top of the last, which gives C, B, A, D. The
  // search then sees C and B: C goes to the hand and B to the bottom, leaving A, D, B. A look
  // taken when the effect opened would have shown A and B.
  test('each look at the deck starts from its current order, and puts the top card back first', () => {
    const game = resolve(
      [
        step('deckLook', { n: 3, mode: 'look' }),
        step('searchDeckToHand', { lookAt: 2, addUpTo: 1, filter: {}, restDestination: 'bottom' }),
      ],
      { player: { deck: cards('A', 'B', 'C', 'D') } },
    )
    game.choose('All to deckTop')
    expect(uidsIn(game.player, 'deck')).toEqual(['C', 'B', 'A', 'D'])
    game.choose('Confirm (1/1 chosen)')
    expect([uidsIn(game.player, 'hand'), uidsIn(game.player, 'deck')]).toEqual([['C'], ['A', 'D', 'B']])
  })

  test.each([
    ['hand', ['Nami', 'Skip'], 'No valid Hand targets.'],
    ['handOrTrash', ['Nami', 'Zoro', 'Skip'], 'No valid Hand or Trash targets.'],
  ] as const)('cards played from %s come from there, without their cost', (source, offered, none) => {
    const recruit = (maxCost: number) =>
      step('playFromTrash', { upTo: 1, filter: { maxCost }, enterState: 'rested', rested: true, source })
    // The second step allows cost 0 at most, so it finds nobody. Its "Continue" logs the message
    // that names the searched zones.
    const game = resolve([recruit(3), recruit(0)], { player: { hand: cards('Nami'), trash: cards('Zoro') } })
    expect(game.offered()).toEqual(offered)
    game.choose('Nami', 'Continue')
    expect(game.player).toMatchObject({ hand: [], character: [{ name: 'Nami', rested: true }] })
    expect(game.log).toEqual(['Selected Nami from Hand.', 'Played Nami from Hand rested.', none])
  })

  // Three Characters plus two picks fill the area at five, so the third pick that the effect
  // allows can't be made.
  test('cards played from the trash are counted, and no more are offered once the area is full', () => {
    const recruit = step('playFromTrash', {
      upTo: 3,
      filter: { cardType: 'character' },
      enterState: 'rested',
      rested: true,
    })
    const game = resolve([recruit], {
      player: { character: cards('A', 'B', 'C'), trash: cards('Nami', 'Zoro', 'Wall') },
    })
    game.choose('Zoro')
    // The count comes from the picks made in this step: three allowed, one made. The step stays
    // open between picks, because its answers carry no outcome until it is done.
    expect(dialogAtHand(game.state)?.intro).toBe('Select up to 3 — 2 remaining.')
    game.choose('Nami')
    // Wall is still in the trash but no longer offered. "Done" ends the step with the two picks
    // kept.
    expect(game.offered()).toEqual(['Done', 'Skip'])
    expect(game.player.character.at(-1)).toMatchObject({ name: 'Nami', rested: true, playedThisTurn: true })
  })
})
