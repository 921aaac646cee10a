/*
 * Holds the wording of the insights as data: each pool pairs a condition on the hand's facts with
 * interchangeable lines. `buildInsights` rotates the list by its seed, keeps the first five pools
 * that apply and takes one line from each. The conditions are tested independently, so several
 * pools can describe the same hand, and ranges that must not contradict each other have to be kept
 * apart here. The neutral lines fill up the report when too few pools apply.
 */
import type { HandFacts } from './hand-facts'

/**
 * `lines` must not be empty, because a line is chosen by the remainder of a division by its
 * length.
 */
export type InsightPool = { applies: (hand: HandFacts) => boolean; lines: string[] }

/** The seed picks pools and lines by index, so reordering them changes the wording that each hand gets. */
export const INSIGHT_POOLS: InsightPool[] = [
  {
    // `consistencyCount` adds searchers, engines and starters; `defenseCount` adds both kinds of
    // counters and the defensive cards.
    applies: (hand) => hand.early >= 2 && hand.consistencyCount >= 1 && hand.defenseCount >= 1,
    lines: [
      'Balanced curve — early plays, consistency, and defense all present',
      'Well-rounded opener with tempo and a safety net',
      'Strong mix of pressure and protection',
    ],
  },
  {
    applies: (hand) => hand.searchers >= 1,
    lines: [
      'Searcher available to stabilize hand',
      'Has a search piece — should find missing roles',
      'Tutor in hand boosts consistency',
    ],
  },
  {
    applies: (hand) => hand.counters2k >= 2,
    lines: [
      'Multiple 2k counters — strong defensive ceiling',
      'Heavy counter presence resists fast decks',
      'Counter-rich opener — opponent will struggle to push damage',
    ],
  },
  {
    // The limit on 2k counters keeps this "light" wording away from hands that get the
    // counter-rich pool above. Three plain counters still match both this pool and the one for
    // three or more defensive options.
    applies: (hand) => hand.defenseCount >= 1 && hand.counters2k < 2,
    lines: [
      'At least one defensive option in hand',
      'Some counter pressure available',
      'Light but present defensive layer',
    ],
  },
  {
    applies: (hand) => hand.early >= 3 && hand.high <= 1,
    lines: [
      'Strong tempo potential — efficient early curve',
      'Aggressive opener: multiple low-cost plays',
      'Pressure-first hand — should set the pace',
    ],
  },
  {
    applies: (hand) => hand.defenseCount >= 3,
    lines: [
      'Defensive opener — safe mulligan keep',
      'Stable early defense, slower payoff',
      'Hand favors control over tempo',
    ],
  },
  {
    // Takes up where the tempo pool stops: with at most one high-cost card, one or two early plays
    // land here and three or more land there. Two early plays with two high-cost cards match
    // neither.
    applies: (hand) => hand.early >= 1 && hand.early <= 2 && hand.high <= 1,
    lines: [
      'Reasonable curve — at least one early play',
      'Light-but-clean curve, no clog',
      'Playable curve without overcommitting',
    ],
  },
  {
    applies: (hand) => hand.early === 0,
    lines: [
      'No early play available — slow first turns',
      'Curve is back-loaded, hard to act on turn 1',
      'Missing a cheap action — tempo will suffer',
    ],
  },
  {
    applies: (hand) => hand.high >= 3,
    lines: [
      'Too many high-cost cards clog the hand',
      'Top-heavy opener — risk of dead draws early',
      'Curve skews late — vulnerable to fast decks',
    ],
  },
  {
    applies: (hand) => hand.consistencyCount === 0,
    lines: [
      'No searchable starter — relies on top-decks',
      'Lacks a consistency piece to dig for answers',
      "No engine or searcher — hand can't refuel",
    ],
  },
  {
    // Hands of fewer than five cards are exempt, as a missing defensive card says little about
    // them.
    applies: (hand) => hand.defenseCount === 0 && hand.size >= 5,
    lines: [
      'Limited counter pressure — vulnerable to aggro',
      'No defensive option — bursty decks may punish',
      'Defensively thin opener',
    ],
  },
  {
    applies: (hand) => hand.bricks >= 2,
    lines: [
      'Multiple cards tagged as bricks — hand efficiency drops',
      'Brick density is high — consider mulligan',
      'Several inert cards reduce effective hand size',
    ],
  },
  {
    applies: (hand) => hand.finishers >= 2,
    lines: ['Finishers stuck in opener — dead weight early', 'Late-game cards arriving too soon'],
  },
  {
    applies: (hand) => hand.events >= 3,
    lines: ['Event-heavy hand — too reactive to start', 'Many events, few bodies — opener feels passive'],
  },
  {
    // Needs at least three surplus copies: seven cards with four names match (4 < 5), but seven
    // with five names don't (5 < 5).
    applies: (hand) => hand.unique < hand.size - 2,
    lines: ['Duplicate copies reduce real options', 'Hand has overlapping draws — less flexibility'],
  },
  {
    // The game-specific facts are false for other games, so these last pools need no check of
    // `tcg`. One land matches neither this pool nor the next, since healthy means two to four and
    // the next takes none or at least five.
    applies: (hand) => hand.hasHealthyMana,
    lines: ['Healthy mana base — should hit land drops', 'Solid land count to support early curve'],
  },
  {
    applies: (hand) => hand.hasNoLand || hand.isManaFlooded,
    lines: ['Mana issues — flooded or screwed opener', 'Land count is off — high mulligan candidate'],
  },
  {
    applies: (hand) => hand.hasNoBasic,
    lines: ['No Basic Pokémon — forced mulligan', 'Empty bench in opener — must redraw'],
  },
  {
    // A single Basic matches neither this pool nor the one above.
    applies: (hand) => hand.hasSeveralBasics,
    lines: ['Multiple Basics — safe board setup', 'Bench-ready opener with Basic coverage'],
  },
  {
    applies: (hand) => hand.hasPlentyOfInk,
    lines: ['Strong inkable ratio — smooth ink ramp', 'Plenty of inkable cards to fuel ramp'],
  },
  {
    // Can apply along with the pool above: seven cards with four inkable and three uninkable
    // satisfy both.
    applies: (hand) => hand.isInkStarved,
    lines: ['Uninkable-heavy — ink-starved risk', 'Few inkable cards — ramp may stall'],
  },
]

/** Fallback insights for a hand to which too few pools apply. */
export const NEUTRAL_INSIGHTS = [
  'Workable hand — no major red flags',
  'Average composition — keep with mulligan plan',
  'Hand is functional but unexciting',
  'Mixed hand — outcome depends on early draws',
]
