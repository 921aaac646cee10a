/**
 * Turns one English sentence of card text into a typed action. `classifyAction` reads the target
 * and the duration first, then tries the phrase table from top to bottom and hands what it found
 * to the reader of a matching phrase. A reader can decline by returning undefined, and the search
 * then goes on to later phrases. A sentence that no phrase settles comes back as `raw` with its
 * text. The table's order is therefore part of the behaviour: an earlier phrase can take a
 * sentence that a later one would also match.
 */
export type PowerFilter = { powerLte?: number; powerGte?: number }

/**
 * `filter` is absent for Leaders, for `self` and for the fallback targets in the phrase table. A
 * target parsed as Characters has one, which is empty if the text gives no power limit.
 */
export type TargetSpec = {
  kind: 'yourLeader' | 'opponentLeader' | 'self' | 'yourCharacters' | 'opponentCharacters'
  /** Only power limits are parsed; cost limits and the number after "up to" are ignored. */
  filter?: PowerFilter
}

type EffectWindow = 'thisTurn' | 'thisBattle'

/**
 * Each entry must equal an alternative in the keyword phrase below once case and white space are
 * ignored, since the lookup there has no fallback.
 */
const GRANTABLE = ['Rush', 'Blocker', 'DoubleAttack', 'Unblockable'] as const

/** What one sentence of an effect does. */
export type ParsedAction =
  | { kind: 'drawCards' | 'revealLife' | 'scry'; n: number }
  | { kind: 'addDonActive'; n: number; rested: boolean }
  | { kind: 'addPowerThisTurn'; n: number; target: TargetSpec; window: EffectWindow }
  | { kind: 'addCounterPower'; n: number; target: TargetSpec }
  | { kind: 'rest' | 'ko' | 'returnToHand' | 'setActive'; target: TargetSpec }
  | { kind: 'mill'; n: number; actor: 'self' | 'opponent' }
  | { kind: 'trashFromHand'; n: number; actor: 'self' }
  | { kind: 'revealAndAddToHand'; n: number; filter: PowerFilter }
  | { kind: 'search'; n: number; from: 'deck' }
  | { kind: 'playFromHand' }
  | { kind: 'playFromTrash'; filter: { costLte?: number } }
  | { kind: 'playFromDeck'; filter: { costLte: number } }
  | { kind: 'grantKeyword'; keyword: (typeof GRANTABLE)[number]; target: TargetSpec; window: EffectWindow }
  | { kind: 'raw'; text: string }

/** Builds a case-insensitive pattern in which a space matches any run of white space. */
export function words(source: TemplateStringsArray, ...fragments: string[]): RegExp {
  // `String.raw` keeps `\d` and `\s` as written, and the fragments are joined before the
  // replacement, so their spaces are widened too. A space followed by `?` would become `\s+?`,
  // which still requires white space; optional gaps need `\s*` or a group such as `(?:your )?`.
  return new RegExp(String.raw(source, ...fragments).replaceAll(' ', '\\s+'), 'i')
}

/**
 * Either wording fills its own group: "power of 5000 or less" sets group 1, "5000 power or less"
 * sets group 2.
 */
const POWER_AT_MOST = words`power of (\d+) or less|(\d+) power or less`
const POWER_AT_LEAST = words`power of (\d+) or more|(\d+) power or more`

function readLimit(field: keyof PowerFilter, pattern: RegExp, text: string): PowerFilter {
  const found = pattern.exec(text)
  // Without a limit the result is an empty object, so spreading it adds no key to the filter.
  return found ? { [field]: Number(found[1] ?? found[2]) } : {}
}

const SOME_OF = String.raw`(?:one|1|up\x20to\x20\d+) of?\s*`

/** The first match wins. */
const TARGET_PHRASES: [RegExp, TargetSpec['kind']][] = [
  [words`your leader`, 'yourLeader'],
  [words`opponent(?:'?s)? leader`, 'opponentLeader'],
  [words`this (?:card|character|leader)|itself`, 'self'],
  [words`${SOME_OF}your? opponent'?s? (?:character|card)`, 'opponentCharacters'],
  [words`your (?:character|card)`, 'yourCharacters'],
  [words`opponent'?s (?:character|card)`, 'opponentCharacters'],
]

export function parseTargetPhrase(text: string): TargetSpec | undefined {
  const kind = TARGET_PHRASES.find(([pattern]) => pattern.test(text))?.[1]
  // An unknown target stays undefined, which lets a phrase's reader use its own default or
  // decline.
  if (kind !== 'yourCharacters' && kind !== 'opponentCharacters') return kind && { kind }
  const filter = {
    ...readLimit('powerLte', POWER_AT_MOST, text),
    ...readLimit('powerGte', POWER_AT_LEAST, text),
  }
  return { kind, filter }
}

type Sentence = {
  text: string
  /** The text that the phrase's first group captured; `n` is the same text as a number. */
  caught: string
  n: number
  target: TargetSpec | undefined
  window: EffectWindow
}

/**
 * Actions without a named target share this one object, so changing an action's target in place
 * would alter later results.
 */
const SELF: TargetSpec = { kind: 'self' }
const THIS_TURN = words`during this turn`
const FROM_DECK = words`from your deck|top of your deck`
/**
 * `[^.]*` can't cross a full stop, so the cost and the zone must follow in the same sentence.
 */
const PLAY_CHARACTER = 'play up to 1[^.]*character[^.]*'

export const TRASH_FROM_HAND = words`trash (\d+) cards? from your hand`

/** The first phrase that matches and returns an action decides the whole sentence. */
const ACTION_PHRASES: [RegExp, (sentence: Sentence) => ParsedAction | undefined][] = [
  [words`draw (\d+) card`, ({ n }) => ({ kind: 'drawCards', n })],
  [words`draw a card`, () => ({ kind: 'drawCards', n: 1 })],
  [
    words`add (\d+) DON!{0,2} cards? from your DON!{0,2} deck`,
    ({ n, text }) => ({ kind: 'addDonActive', n, rested: /rested/i.test(text) }),
  ],
  [
    words`gains?\s*\+\s*(\d+)\s*power`,
    ({ n, target = SELF, window }) => ({ kind: 'addPowerThisTurn', n, target, window }),
  ],
  [words`\+\s*(\d+)\s*counter`, ({ n, target = SELF }) => ({ kind: 'addCounterPower', n, target })],
  [words`rest\s`, ({ target }) => target && { kind: 'rest', target }],
  [words`k\.?o\.?\s|\bknock\s*out\b`, ({ target }) => target && { kind: 'ko', target }],
  [
    words`trash (\d+) cards? from the top of your opponent'?s deck`,
    ({ n }) => ({ kind: 'mill', n, actor: 'opponent' }),
  ],
  [words`trash (\d+) cards? from the top of (?:your )?deck`, ({ n }) => ({ kind: 'mill', n, actor: 'self' })],
  [TRASH_FROM_HAND, ({ n }) => ({ kind: 'trashFromHand', n, actor: 'self' })],
  [words`reveal (\d+) cards? from the top of your life`, ({ n }) => ({ kind: 'revealLife', n })],
  [
    words`reveal (?:up to )?(\d+).*card.*add (?:it|them|that card) to (?:your )?hand`,
    ({ n, text }) => ({ kind: 'revealAndAddToHand', n, filter: readLimit('powerLte', POWER_AT_MOST, text) }),
  ],
  [words`place the rest (?:at the )?bottom of (?:your )?deck`, () => ({ kind: 'scry', n: 0 })],
  [words`look at (\d+) cards? from the top of your deck`, ({ n }) => ({ kind: 'search', n, from: 'deck' })],
  [
    words`return (?:up to \d|one|1).*to (?:the )?owner'?s hand|return.*to your (?:own )?hand`,
    ({ target = { kind: 'opponentCharacters' } }) => ({ kind: 'returnToHand', target }),
  ],
  [words`play (?:it|that card)\b`, () => ({ kind: 'playFromHand' })],
  [
    words`set up to \d+ of your (?:(?:character|leader).*as active|rested)|set (?:it|them|that card|up to \d+ (?:character|leader)s?) as active`,
    ({ target = { kind: 'yourCharacters' } }) => ({ kind: 'setActive', target }),
  ],
  [
    words`${PLAY_CHARACTER}cost of (\d+) or less[^.]*from your trash`,
    ({ n }) => ({ kind: 'playFromTrash', filter: { costLte: n } }),
  ],
  [words`${PLAY_CHARACTER}from your trash`, () => ({ kind: 'playFromTrash', filter: {} })],
  [
    words`${PLAY_CHARACTER}cost of (\d+) or less`,
    ({ n, text }) => (FROM_DECK.test(text) ? { kind: 'playFromDeck', filter: { costLte: n } } : undefined),
  ],
  [
    words`gains? \[\s*(Rush|Blocker|Double\s*Attack|Unblockable)\s*\]`,
    ({ caught, target = SELF, window }) => {
      // "Double Attack" becomes "doubleattack", which equals the lower-case form of
      // `DoubleAttack`.
      const letters = caught.replace(/\s/g, '').toLowerCase()
      const keyword = GRANTABLE.find((tag) => tag.toLowerCase() === letters)!
      return { kind: 'grantKeyword', keyword, target, window }
    },
  ],
]

export function classifyAction(sentence: string): ParsedAction {
  const text = sentence.trim()
  const target = parseTargetPhrase(text)
  // Any sentence without "during this turn" gets `thisBattle`, even if it names no duration.
  const window = THIS_TURN.test(text) ? 'thisTurn' : 'thisBattle'
  for (const [pattern, read] of ACTION_PHRASES) {
    const found = pattern.exec(text)
    // `n` is NaN if the phrase has no group or its group took no part in the match. "Place the
    // rest at the bottom of your deck" first matches the `rest` phrase, but it names no target, so
    // that reader declines and the later `scry` phrase takes it.
    const action = found && read({ text, caught: found[1] ?? '', n: Number(found[1]), target, window })
    if (action) return action
  }
  return { kind: 'raw', text }
}
