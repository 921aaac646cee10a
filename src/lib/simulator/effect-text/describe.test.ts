/*
 * Checks the texts shown for steps and filters, and the rules by which a card matches a filter.
 * The step tests run real clauses through `parseGuidedSteps` and then `describeStep`, so a change
 * in either the parser or the wording can make them fail. The filter tests skip the parser and
 * pass hand-written filters to `describeFilter` and `targetEligibility`.
 */
import { expect, test } from 'vitest'
import { describeStep } from '@/lib/simulator/effect-text/describe'
import { parseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import type { TargetFilter } from '@/lib/simulator/effect-text/steps'
import { describeFilter, type TargetCard, targetEligibility } from '@/lib/simulator/effect-text/target-filter'
import { WORKED_EXAMPLES } from '@/lib/simulator/effect-text/test-data/worked-examples'

test('each kind of step has its line', () => {
  // The clauses are parsed with the same timing, `OnPlay`. If a clause yields several steps, their
  // descriptions are joined by commas into one entry, so the snapshot keeps one string for each
  // example.
  const lines = WORKED_EXAMPLES.map(([, clause]) =>
    parseGuidedSteps(clause, 'OnPlay').map(describeStep).join(),
  )
  // Entries follow the order of `WORKED_EXAMPLES`, so inserting an example shifts the later ones.
  // The first entry shows the cut at 40 characters for the options of a choice: "K.O. up to 1 of
  // your opponent's Characte" is exactly 40 long, and the ellipsis comes on top.
  expect(lines).toMatchInlineSnapshot(`
    [
      "Choose one — (1) Draw 1 card / (2) K.O. up to 1 of your opponent's Characte…",
      "Add up to 1 card from Deck to Life",
      "Trash top opponent Life card",
      "Add top or bottom Life card to hand",
      "Add 1 card from Hand to bottom of Life",
      "Look at top 3 of deck",
      "Reveal top Life card",
      "K.O. all opponent Character (power ≤ 4000)",
      "K.O. up to 1 opponent rested Character (cost ≤ 5)",
      "Draw 2 cards",
      "Up to 1 opponent leader/character cannot attack (this turn)",
      "Look at top 1 of your or opponent's Life (reorder)",
      "Replay this card's [OnPlay] effect",
      "Rest up to 1 opponent Character",
      "Rest up to 1 opponent Character",
      "Give up to 1 rested DON!!",
      "Multi-recruit from Trash — (1) up to 1 Character · cost ≤ 4 → active + (2) up to 1 Event → rested",
      "Play from Trash — Character · cost ≤ 4 · has [Trigger] · not [Dr. Hogback]",
      "Play from Trash (rested) — {Thriller Bark Pirates} · Character · cost ≤ 4",
      "Play from Hand or Trash — cost ≤ 2 · cost ≥ 2 OR [Sabo/Portgas.D.Ace/Monkey.D.Luffy]",
      "Add from Trash to Hand — Character · cost ≤ 4 · not [Chopper]",
      "Play from Trash — {Navy} · Character · cost ≤ 3",
      "Add from Trash to Hand — {Animal} · Character · cost ≤ 3",
      "Attach 1 rested DON!! from DON!! deck",
      "Rest 2 DON!!",
      "Return 1 DON!! to DON!! deck",
      "Return 1 DON!! to DON!! deck",
      "Rest up to 1 your Character",
      "Return up to 1 your Character to owner's hand",
      "Place your Character on bottom of owner's deck",
      "Move Character (cost ≤ 4) to top of owner's Life (face-up)",
      "Return up to 1 any Character (cost ≤ 2) to owner's hand",
      "Place up to 1 opponent's Character on bottom of owner's deck — Character · cost ≤ 3 · base cost 3",
      "Place opponent Character on top/bottom of owner's deck",
      "Search top 4 of deck → add up to 1 ({Animal} · Character)",
      "Opponent trash 1 card from hand",
      "opponent Character -2 cost (this turn)",
      "your Character +1 cost (this turn)",
      "opponent Character -1000 power (this turn)",
      "Set opponent Character power to 0 (this turn)",
      "this Character +2000 power (until end of your opponent's next turn)",
      "this Character gains [Double Attack] (this turn)",
      "Give up to 1 your Character +1000 power (for this turn)",
      "From Trash — play or add to bottom of Life (Character · cost ≤ 2)",
      "Up to 1 opponent Character (cost ≤ 5) cannot attack (until the end of your opponent's next End Phase)",
      "Play this card",
      "Opponent moves 1 top Life card to hand",
      "Deal 1 damage to opponent",
      "Turn 1 top your Life card face-up",
      "Play up to 1 {Animal} or {Minks} Character card from hand (power ≤ 5000)",
      "Activate up to 1 [Whitebeard Pirates] Event from hand (base cost ≤ 2)",
      "Trash top 3 cards of opponent's deck",
      "Set up to 1 opponent Character active",
      "Copy base power from selected opponent Character (thisTurn)",
      "Passive: Select up to 1 of your opponent's Characters",
      "Set 2 DON!! active",
      "Reveal top 1 — if Character (cost ≤ 3), play it",
      "Rest 2 opponent DON!! (next End)",
      "Set up to 1 your rested Character as active — Character · cost ≤ 5",
      "Passive: This Character cannot be K.O.'d in battle",
      "Negate effect of up to 1 opponent's Leader/Character (this turn)",
      "Set this card active",
      "up to 1 opponent's rested Character (cost ≤ 6) will not become active (opponent's next Refresh)",
      "Give up to 1 your cost-area DON!! to your Leader/Character",
    ]
  `)
})

test('long texts are cut', () => {
  // No pattern matches a run of x, so the parser hands the text back as a `raw` step, whose limit
  // is 80 characters.
  const [step] = parseGuidedSteps('x'.repeat(100), 'OnPlay')
  // The result is 81 characters long, because the ellipsis isn't part of the limit.
  expect(describeStep(step!)).toBe(`${'x'.repeat(80)}…`)
})

// The rows fix the order of the parts and two edge cases. An empty filter still reads "any card",
// and `minPower: 0` is printed, so a limit of 0 must not be treated as absent. Names in `orNames`
// come last, after "OR", because they are an alternative to the other conditions.
test.each<[TargetFilter, string]>([
  [{}, 'any card'],
  [{ cardType: 'character', maxCost: 4 }, 'Character · cost ≤ 4'],
  [{ orNames: ['Sabo', 'Ace'] }, 'any card OR [Sabo/Ace]'],
  [
    { subtype: 'Navy', baseCost: 2, minPower: 0, requiresKeyword: 'Trigger', excludeNames: ['Sabo', 'Ace'] },
    '{Navy} · base cost 2 · power ≥ 0 · has [Trigger] · not [Sabo/Ace]',
  ],
])('%j reads "%s"', (filter, text) => {
  expect(describeFilter(filter)).toBe(text)
})

// A name in `orNames` overrides the other limits: Sabo passes with cost 9 despite `maxCost: 2`,
// and case and outer spaces don't matter. An unknown cost fails even `minCost: 0`, so it isn't
// read as 0. A keyword counts only in square brackets. A differing subtype doesn't reject the
// card; it passes with a reason that marks the subtype as unverified, so a reason alone doesn't
// mean failure.
test.each<[TargetCard, TargetFilter, boolean, string?]>([
  [{ name: ' Sabo', cost: 9 }, { orNames: ['sabo'], maxCost: 2 }, true],
  [{ name: 'sabo' }, { excludeName: 'Sabo' }, false, 'Excluded: Sabo'],
  [{ type: 'Character Card' }, { cardType: 'character' }, true],
  [{ type: 'Event' }, { cardType: 'character' }, false, 'Not a character'],
  [{ cost: null }, { minCost: 0 }, false, 'Cost unknown'],
  [{ cost: 5 }, { maxCost: 4 }, false, 'Cost 5 > 4'],
  [{ power: 1000 }, { minPower: 2000 }, false, 'Power 1000 < 2000'],
  [{ effect: '[TRIGGER] Draw' }, { requiresKeyword: 'Trigger' }, true],
  [{ effect: 'Trigger' }, { requiresKeyword: 'Trigger' }, false, 'Missing [Trigger]'],
  [{ family: 'Navy' }, { subtype: 'Minks' }, true, 'Subtype "Minks" unverified'],
])('%j against %j: %s %s', (card, filter, ok, reason) => {
  // `toEqual` ignores properties that are undefined, so rows without a reason match whether the
  // result omits `reason` or sets it to undefined.
  expect(targetEligibility(card, filter)).toEqual({ ok, reason })
})
