// A coarse effect parser for headless games and the opponent's scores: it reads one action per sentence. The
// practice board parses the same texts with `effect-text/`, whose steps keep every choice that a player has
// to make.
import { memoizeByText } from '@/lib/base/memoize-by-text'
import { type CardMeta, extractEffectText, TAG_PATTERNS } from '@/lib/dozad-keywords'
import { classifyAction, type ParsedAction, TRASH_FROM_HAND, words } from './action-phrases'

const TIMING_PATTERNS = {
  OnPlay: TAG_PATTERNS.OnPlay,
  WhenAttacking: TAG_PATTERNS.WhenAttacking,
  EndOfYourTurn: TAG_PATTERNS.EndOfYourTurn,
  EndOfOpponentsTurn: TAG_PATTERNS.EndOfOpponentsTurn,
  Trigger: TAG_PATTERNS.Trigger,
  ActivateMain: TAG_PATTERNS.ActivateMain,
  ActivateBattle: TAG_PATTERNS.ActivateBattle,
  OnBlock: TAG_PATTERNS.OnBlock,
  OnKO: TAG_PATTERNS.OnKO,
  OnOpponentsAttack: TAG_PATTERNS.OnOpponentsAttack,
  Main: TAG_PATTERNS.MainEvent,
  Counter: TAG_PATTERNS.CounterEvent,
}

/** When an effect applies. The guided steps of the practice board support only some of these timings. */
export type EffectTiming = keyof typeof TIMING_PATTERNS

export type EffectCost = { donCost?: number; restSelf?: true; trashFromHand?: number; trashSelf?: true }

export type ParsedEffect = {
  timing: EffectTiming
  oncePerTurn: boolean
  cost?: EffectCost
  /** The words of a leading "If …,". */
  conditionRaw?: string
  actions: readonly ParsedAction[]
  raw: string
}

const effectsOfText = memoizeByText((text) => splitByTiming(text).map(parseSegment))

export function parseCardEffects(meta: CardMeta): readonly ParsedEffect[] {
  return effectsOfText(extractEffectText(meta))
}

type Segment = { timing: EffectTiming; body: string }

/** Splits a text at its timing tags. Text before the first tag is dropped. */
export function splitByTiming(text: string): Segment[] {
  const tags = Object.entries(TIMING_PATTERNS)
    .flatMap(([timing, pattern]) =>
      Array.from(text.matchAll(new RegExp(pattern, 'gi')), ({ 0: tag, index }) => ({
        timing: timing as EffectTiming,
        start: index,
        end: index + tag.length,
      })),
    )
    .sort((a, b) => a.start - b.start)
  return tags.map(({ timing, end }, index) => ({ timing, body: text.slice(end, tags[index + 1]?.start) }))
}

function parseSegment({ timing, body }: Segment): ParsedEffect {
  const raw = body.trim()
  const { body: unlimited, oncePerTurn } = stripOncePerTurn(raw.replace(/^[:\-–—]\s*/, ''))
  const { body: paid, cost } = parseCost(unlimited)
  const condition = /^\s*If\s([^,]+),/i.exec(paid)
  return {
    timing,
    oncePerTurn,
    ...(cost && { cost }),
    ...(condition && { conditionRaw: condition[1]!.trim() }),
    actions: parseActions(paid.slice(condition?.[0].length)),
    raw,
  }
}

const ONCE_PER_TURN = words`${TAG_PATTERNS.OncePerTurn.source}\s*`

export function stripOncePerTurn(body: string): { body: string; oncePerTurn: boolean } {
  const oncePerTurn = ONCE_PER_TURN.test(body)
  return { body: oncePerTurn ? body.replace(ONCE_PER_TURN, '').trim() : body, oncePerTurn }
}

const COST_FORMS: { pattern: RegExp; read: (n: number) => EffectCost; staysInBody?: true }[] = [
  { pattern: words`\[\s*DON!{0,2}\s*[-−–]\s*(\d+)\s*\]`, read: (n) => ({ donCost: n }) },
  { pattern: words`\[\s*rest\s*\]`, read: () => ({ restSelf: true }) },
  // Kept in the body, since only the action parsed from it removes the cards from the hand
  { pattern: TRASH_FROM_HAND, read: (n) => ({ trashFromHand: n }), staysInBody: true },
  { pattern: words`you may trash this (?:character|leader|card)\s*:\s*`, read: () => ({ trashSelf: true }) },
]

export function parseCost(text: string): { body: string; cost?: EffectCost } {
  let body = text
  const costs: EffectCost[] = []
  for (const { pattern, read, staysInBody } of COST_FORMS) {
    const found = pattern.exec(body)
    if (!found) continue
    costs.push(read(Number(found[1])))
    if (!staysInBody) body = body.replace(pattern, '').trim()
  }
  return costs.length > 0 ? { body, cost: Object.assign({}, ...costs) } : { body }
}

/**
 * Matches the end of a sentence. The last dot of "K.O." doesn't count, since that would separate the K.O.
 * from its target.
 */
const SENTENCE_END = /(?<!\bK\.?O)\.(?=\s|$)|;\s*|(?:^|[\s,])then\s*,\s*/i

export function parseActions(body: string): ParsedAction[] {
  return body
    .split(SENTENCE_END)
    .filter((sentence) => sentence.trim() !== '')
    .map(classifyAction)
}

const EVENT_TIMING = new Map<string, EffectTiming[]>([
  ['play', ['OnPlay']],
  ['attackDeclared', ['WhenAttacking']],
  ['endOfTurn', ['EndOfYourTurn']],
  ['endOfOpponentsTurn', ['EndOfOpponentsTurn']],
  ['trigger', ['Trigger']],
  ['block', ['OnBlock']],
  ['ko', ['OnKO']],
  ['opponentAttack', ['OnOpponentsAttack']],
])

export function effectsForEvent(effects: readonly ParsedEffect[], event: string): ParsedEffect[] {
  return effects.filter(({ timing }) => EVENT_TIMING.get(event)?.includes(timing))
}
