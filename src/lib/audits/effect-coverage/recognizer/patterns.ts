/*
 * Holds the ordered table of wordings by which effect clauses are recognised, along with the
 * number words and parameter builders that its entries share. An entry fits a clause if `wording`
 * matches and `also`, where given, matches too. The first filled group of `wording` then goes
 * through `parseN` and reaches `params` together with the whole clause, from which sides, filters
 * and windows are read independently. None of the expressions has a `g` flag, so they keep no
 * position and can be reused for clause after clause.
 */
import { ownValue } from '@/lib/base/own-keys'
import { type ActionFilter, buildFilter, inferSide, type Side } from './clause-filter'

export type Difficulty = 'Easy' | 'Medium' | 'Hard'

/**
 * Which fields are set depends on the pattern. `n` is a number of cards in most entries, but the
 * amount of power in `givePower`.
 */
export type ActionParams = {
  n?: number
  side?: Side
  upTo?: number
  /**
   * `look` is how many cards are seen, `take` how many of those are taken.
   */
  look?: number
  take?: number
  window?: 'thisBattle' | 'thisTurn' | 'thisOpponentsTurn'
  filter?: ActionFilter
  restedOnPlay?: boolean
  shuffleAfter?: boolean
}

type Pattern = {
  name: string
  label: string
  difficulty: Difficulty
  /** The first group that matches contains the count. */
  wording: RegExp
  /** A further pattern that the clause must match. */
  also?: RegExp
  /**
   * `n` is 1 if the wording has no group, so such entries ignore it and search `clause` for a
   * count if they need one.
   */
  params: (n: number, clause: string) => ActionParams
}

/**
 * The keys also make up `COUNT_10`, so a word added here is accepted there too. The shorter counts
 * name their words themselves.
 */
const WORD_NUM = {
  a: 1,
  an: 1,
  one: 1,
  two: 2,
  three: 3,
  four: 4,
  five: 5,
  six: 6,
  seven: 7,
  eight: 8,
  nine: 9,
  ten: 10,
}

/**
 * "12" gives 12 and "Three" gives 3. A missing or unknown count gives 1, which suits clauses that
 * state no number.
 */
export function parseN(raw: string | undefined): number {
  if (!raw) return 1
  return /^\d+$/.test(raw) ? Number(raw) : (ownValue(WORD_NUM, raw.toLowerCase()) ?? 1)
}

/** Builds a pattern for clauses. These contain only single spaces, so it needs no `\s`. */
const words = (...source: Parameters<typeof String.raw>) => new RegExp(String.raw(...source), 'i')

/**
 * The suffix limits the words alone; digits can be of any size. Each count brings one capturing
 * group, so the other groups in a wording must not capture, or their text could be taken for the
 * count.
 */
const COUNT_3 = String.raw`(\d+|one|two|three)`
const COUNT_3A = String.raw`(\d+|an?|one|two|three)`
const COUNT_5 = String.raw`(\d+|one|two|three|four|five)`
const COUNT_10 = String.raw`(\d+|${Object.keys(WORD_NUM).join('|')})`
const DON = 'don!{0,2}'

const UP_TO = words`up to ${COUNT_3}`
/**
 * Finds the first count after the verb. In "Look at 5 cards from the top of your deck, reveal up
 * to 2" it gives 2, as the 5 stands before "reveal".
 */
const TAKES = words`(?:reveal|take|add).*?${COUNT_3}`

const counted = (n: number) => ({ n })
const countedAndFiltered = (n: number, clause: string) => ({ n, filter: buildFilter(clause) })
const targets = (upTo: number, clause: string) => ({
  side: inferSide(clause),
  upTo,
  filter: buildFilter(clause),
})
/**
 * For wordings that don't contain the count themselves. Without "up to" the clause has one target.
 */
const targetsUpTo = (_n: number, clause: string) => targets(parseN(UP_TO.exec(clause)?.[1]), clause)

/**
 * A clause that mentions both this turn and the opponent's next turn gets the latter, which is
 * tested first. One that fits neither test counts as lasting for the battle.
 */
function powerWindow(clause: string): ActionParams['window'] {
  if (/your opponent'?s next turn/i.test(clause)) return 'thisOpponentsTurn'
  return /this turn|your next? ?turn/i.test(clause) ? 'thisTurn' : 'thisBattle'
}

/** The first pattern that fits a clause wins, so the order decides between those that overlap. */
export const PATTERNS: Pattern[] = [
  {
    name: 'drawCards',
    label: 'DRAW_N',
    difficulty: 'Easy',
    wording: words`draw (?:up to )?${COUNT_10} card`,
    params: counted,
  },
  {
    name: 'revealLife',
    label: 'REVEAL_LIFE',
    difficulty: 'Easy',
    wording: words`reveal ${COUNT_3A} cards? from the top of your life`,
    params: counted,
  },
  {
    name: 'lifeToHand',
    label: 'LIFE_TO_HAND',
    difficulty: 'Medium',
    wording: words`add (?:up to )?${COUNT_3A} (?:cards? )?from (?:the top of )?your life (?:cards? )?to your hand`,
    params: counted,
  },
  {
    name: 'deckToLife',
    label: 'DECK_TO_LIFE',
    difficulty: 'Medium',
    wording: words`(?:place|add|put) (?:the top )?${COUNT_3A} cards? (?:from (?:the top of )?your deck )?(?:(?:at the top of|on top of|to|in) )?your life`,
    params: counted,
  },
  {
    name: 'addLife',
    label: 'ADD_LIFE',
    difficulty: 'Easy',
    wording: words`add ${COUNT_3} (?:cards? )?to your life`,
    params: counted,
  },
  {
    name: 'trashLife',
    label: 'TRASH_LIFE',
    difficulty: 'Medium',
    wording: words`(?:trash|put) (?:the top )?${COUNT_3} (?:cards? )?(?:from (?:the top of )?your life )?(?:in|to) (?:your )?trash`,
    also: /life/i,
    params: counted,
  },
  {
    name: 'koTarget',
    label: 'KO_COST',
    difficulty: 'Hard',
    wording: /\b(?:k\.?o|knock ?out)\b/i,
    params: targetsUpTo,
  },
  {
    name: 'playFromTrash',
    label: 'PLAY_FROM_TRASH',
    difficulty: 'Hard',
    wording: /\bplay\b/i,
    also: /\btrash\b/i,
    // A clause that names no card type is taken to mean characters, while a named type such as an
    // event is kept. Spreading an undefined filter adds nothing, so the default works for clauses
    // without conditions too.
    params: (_n, clause) => {
      const filter = buildFilter(clause)
      return {
        filter: { ...filter, cardType: filter?.cardType ?? 'character' },
        restedOnPlay: /rested/i.test(clause),
      }
    },
  },
  {
    name: 'drawFromTrash',
    label: 'DRAW_FROM_TRASH',
    difficulty: 'Medium',
    wording: words`add (?:up to )?${COUNT_3} (?:card|character|event|stage)s? .*from your trash to your hand`,
    params: countedAndFiltered,
  },
  {
    name: 'searchDeck',
    label: 'SEARCH_DECK',
    difficulty: 'Hard',
    wording: words`look at ${COUNT_5} cards? from the top of your deck`,
    // This entry stands before `shuffleDeck`, so a clause that both looks and shuffles ends here,
    // and `shuffleAfter` is what keeps the shuffle from getting lost.
    params: (look, clause) => ({
      look,
      take: parseN(TAKES.exec(clause)?.[1]),
      filter: buildFilter(clause),
      shuffleAfter: /shuffle/i.test(clause),
    }),
  },
  {
    name: 'shuffleDeck',
    label: 'SHUFFLE_DECK',
    difficulty: 'Easy',
    wording: /shuffle your deck/i,
    params: () => ({}),
  },
  {
    name: 'trashFromHand',
    label: 'TRASH_FROM_HAND',
    difficulty: 'Easy',
    wording: words`trash ${COUNT_3} cards? from your hand`,
    params: counted,
  },
  {
    name: 'restCharacter',
    label: 'REST_TARGET',
    difficulty: 'Hard',
    wording: words`rest (?:up to )?${COUNT_3} .*character`,
    params: targets,
  },
  {
    name: 'restDon',
    label: 'REST_DON',
    difficulty: 'Easy',
    wording: words`(?:set|rest) ${COUNT_3} of your ${DON} cards? as rested|rest ${COUNT_3} ${DON}`,
    params: counted,
  },
  {
    name: 'attachDon',
    label: 'ATTACH_DON',
    difficulty: 'Medium',
    wording: words`(?:attach|give|set) (?:up to )?${COUNT_3} (?:rested )?${DON} cards? (?:from your ${DON} deck )?(?:to|on) (?:your leader|(?:one of )?your character)`,
    params: countedAndFiltered,
  },
  {
    name: 'givePower',
    label: 'POWER_BUFF',
    difficulty: 'Medium',
    wording: /(?:gain|give)s? ?\+? ?(\d{3,5}) ?power|\+ ?(\d{3,5}) ?power (?:to|for)/i,
    params: (n, clause) => {
      const side = inferSide(clause)
      // "This Character gains +2000 power" names neither player, so `inferSide` returns `any`; the
      // word "this" turns that into `owner`. A side found in the clause is left alone.
      const isAboutItself = side === 'any' && /\bthis\b/i.test(clause)
      return {
        side: isAboutItself ? 'owner' : side,
        n,
        window: powerWindow(clause),
        filter: buildFilter(clause),
      }
    },
  },
  {
    name: 'cannotAttack',
    label: 'CANNOT_ATTACK',
    difficulty: 'Easy',
    wording: /can(?:not|'?t) attack/i,
    // Unlike `powerWindow`, this falls back to the current turn and never to the battle.
    params: (_n, clause) => ({
      side: inferSide(clause),
      filter: buildFilter(clause),
      window: /next turn/i.test(clause) ? 'thisOpponentsTurn' : 'thisTurn',
    }),
  },
  {
    name: 'bottomDeckTarget',
    label: 'BOTTOM_DECK',
    difficulty: 'Hard',
    wording: /bottom of (?:(?:the|your|the owner'?s) )?(?:owner'?s )?deck/i,
    params: targetsUpTo,
  },
]

/**
 * Both maps are keyed by name, so names have to be unique: a repeated one would replace the
 * earlier entry.
 */
export const PATTERN_LABELS = new Map(PATTERNS.map(({ name, label }) => [name, label]))
export const PATTERN_DIFFICULTY = new Map(PATTERNS.map(({ name, difficulty }) => [name, difficulty]))
