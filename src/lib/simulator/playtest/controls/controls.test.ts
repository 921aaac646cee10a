import { describe, expect, test } from 'vitest'
import type { NormalizedCard } from '@/lib/dozad-cards'
import type { CardLookups } from '@/lib/one-piece-cards'
import { type DonCard, emptyBoard, type Zone } from '@/lib/simulator/engine/board'
import { initialState } from '../state'
import { activeDons } from '../test-data/create-test-game'
import { listCardControls } from './card-controls'
import type { Control } from './control'
import { listDonControls } from './don-controls'
import { listPageControls, type PageFacts, type Place, selectPageFacts } from './page-controls'

/** Lists the labels of the buttons; those of disabled ones are in brackets. */
const read = (controls: Control[]) =>
  controls.map(({ label, disabled }) => (disabled ? `(${label})` : label)).join(', ')

const card = { uid: 'nami', name: 'Nami', rested: false }
const attached: DonCard = {
  id: 'given',
  state: 'attached',
  attachedToCardUid: 'nami',
  attachedToZone: 'character',
}

describe('the card picker', () => {
  const TRIGGER = { effect: '[Trigger] Draw 1 card.' }

  test.each<[Zone, Partial<NormalizedCard>, DonCard[], string]>([
    ['hand', { type: 'EVENT', cost: 2 }, activeDons(1), 'Play Event, (Pay Cost (Rest 2))'],
    ['hand', { type: 'STAGE', cost: 0, ...TRIGGER }, [], 'Play to Character, Play to Stage'],
    ['life', TRIGGER, [], 'Peek, Take to Hand, Reveal Trigger, Trash, Resolve [Trigger]'],
    ['leader', {}, activeDons(1), 'Attack → Choose Target, Rest Card, Attach +1 (1), (Attach +2)'],
    [
      'character',
      {},
      [attached],
      'Attack → Choose Target, Rest Card, (Attach +1 (0)), (Attach +2), Detach 1 → Active, Detach All → Rested, K.O. → Trash',
    ],
    ['trash', {}, [], ''],
  ])('in the %s zone, for %j', (from, data, dons, labels) => {
    const lookups = { Nami: { card: data } } as unknown as CardLookups
    const groups = listCardControls({ card, from, dons, lookups })
    expect(read(groups.flatMap(({ controls }) => controls))).toBe(labels)
  })
})

test.each<[DonCard, string]>([
  [{ id: 'one', state: 'active' }, 'Rest DON!!, Nami, Remove DON!!'],
  [{ id: 'one', state: 'rested' }, 'Set Active, Remove DON!!'],
  [attached, 'Detach → Active, Detach → Rested, Remove DON!!'],
])('the DON!! picker for %j', (don, labels) => {
  const groups = listDonControls({ lookups: {} }, { ...emptyBoard(), character: [card] }, don)
  expect(read(groups.flatMap(({ controls }) => controls))).toBe(labels)
})

describe("the page's buttons", () => {
  const ADMIN = { isAdmin: true, adminMode: true, hasDeck: true }

  test.each<[Place, Partial<PageFacts>, string]>([
    ['more', {}, 'Load Enemy, (Mulligan), Snapshot, Settings'],
    ['more', { isAdmin: true, matchStarted: true }, 'Load Enemy, Concede, Snapshot, Settings, Play ✓'],
    [
      'more',
      ADMIN,
      'Load Enemy, Shuffle, Draw 5, (Mulligan), Draw 1, Setup Life, Detect Ldr, Snapshot, Settings, Admin ✓, Reset, Clear',
    ],
    [
      'portrait-toolbar',
      { hasDeckList: true, aiThinking: true, isEnemyTurn: true },
      'Start, Rematch, Deck, Next Turn (0), (→ You), (AI thinking…), AI Auto: OFF, After AI: → Main',
    ],
  ])('in %s with %j', (place, facts, labels) => {
    expect(read(listPageControls({ ...selectPageFacts(initialState()), ...facts }, place))).toBe(labels)
  })

  test('a stored admin mode shows nothing to one who is no admin', () => {
    const state = initialState()
    const facts = selectPageFacts({ ...state, preferences: { ...state.preferences, appMode: 'admin' } })
    expect(read(listPageControls(facts, 'utility'))).toBe('Snapshot, Settings')
  })
})
