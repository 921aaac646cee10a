import * as fc from 'fast-check'
import { card } from '@/lib/decks/test-data/cards'
import type { NormalizedCard } from '@/lib/dozad-cards'
import type { CardLookup } from '@/lib/one-piece-cards'

export function lookupOf(code: string, fields: Partial<NormalizedCard> = {}): CardLookup {
  const data = card(code, { name: code, ...fields })
  return { rawName: code, code, status: 'matched', card: data, candidates: [data] }
}

/** Effect texts that together cover every kind of action and every timing that a headless game acts on. */
const EFFECTS = [
  '[Rush]',
  '[Rush: Character]',
  '[Blocker]',
  '[Double Attack] [Banish] [Unblockable]',
  '[Trigger] Draw 1 card.',
  '[On Play] Draw 2 cards.',
  '[On Play] Add 1 DON!! card from your DON!! deck and set it as active.',
  '[On Play] Draw 1 card. This Character gains +1000 power during this turn.',
  '[Counter] Your Leader gains +2000 counter.',
  "[On Play] Rest up to 1 of your opponent's Characters.",
  "[On Play] K.O. up to 1 of your opponent's Characters with 5000 power or less.",
  '[On Play] Draw 1 card. K.O. up to 1 of your Characters.',
  '[On Play] Trash 2 cards from the top of your deck.',
  '[On Play] Trash 1 card from your hand.',
  '[On Play] Reveal 1 card from the top of your Life cards.',
  '[On Play] Look at 3 cards from the top of your deck; reveal up to 1 card and add it to your hand. Then, place the rest at the bottom of your deck in any order.',
  "[On Play] Return up to 1 Character with a cost of 3 or less to the owner's hand.",
  "[On Play] Return up to 1 of your Characters to the owner's hand.",
  '[On Play] Draw 1 card. Play that card.',
  '[On Play] Set up to 1 of your Characters as active.',
  '[On Play] Play up to 1 Character card with a cost of 4 or less from your trash.',
  '[On Play] Draw 1 card. Play up to 1 Character card with a cost of 9 or less from your deck.',
  '[On Play] Up to 1 of your Characters gains [Rush] during this turn.',
  '[On Play] Do something that nobody can read.',
  '[Activate: Main] [Once Per Turn] You may trash this Character: Draw 1 card.',
  '[When Attacking] Draw 1 card.',
  '[On K.O.] Draw 1 card.',
  "[End of Your Turn] Rest up to 1 of your opponent's Characters.",
]

const thousands = (max: number) => fc.integer({ min: 0, max }).map((count) => count * 1000)

/** Generates card data, or `null` for a card that no database has. */
const anyCardData = fc.option(
  fc.record({
    type: fc.constantFrom('CHARACTER', 'CHARACTER', 'CHARACTER', 'EVENT', 'STAGE'),
    cost: fc.integer({ min: 0, max: 5 }),
    power: fc.option(thousands(9)),
    counter: fc.option(thousands(2)),
    effect: fc.option(fc.constantFrom(...EFFECTS)),
  }),
  { freq: 12 },
)

export type TestDeck = { lookups: Map<string, CardLookup>; entries: string[] }

/**
 * Generates a deck of a Leader and 9 to 48 other cards. `set` is the start of their codes, such as "OP01".
 */
export function anyDeck(set: string): fc.Arbitrary<TestDeck> {
  const codeAt = (index: number) => `${set}-${String(index + 1).padStart(3, '0')}`
  const cards = fc.array(anyCardData, { minLength: 3, maxLength: 16, size: 'max' })
  return fc.tuple(thousands(6), cards).map(([power, others]) => {
    const leader = lookupOf(codeAt(0), { type: 'LEADER', power })
    const lookups = others.map((data, index): CardLookup => {
      const code = codeAt(index + 1)
      return data ? lookupOf(code, data) : { rawName: code, code, status: 'no_match' }
    })
    return {
      lookups: new Map([leader, ...lookups].map((lookup) => [lookup.rawName, lookup])),
      entries: [leader.rawName, ...lookups.flatMap(({ rawName }) => [rawName, rawName, rawName])],
    }
  })
}
