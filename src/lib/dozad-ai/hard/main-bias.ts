/*
 * Scores how much a Hard side should favour playing a card, given the state of both sides. The
 * context is a flat set of counts; the card's kind selects a table that turns card and context
 * into terms, each with a label, points and a condition. The terms that apply make up the bonus,
 * the reasons and the category. The test for a useful play rests on the same bonus, so changing
 * points also changes which plays count as useful.
 */
import { MAX_CHARACTERS, MAX_STAGE } from '@/data/starter-decks'
import type { CardMeta } from '@/lib/dozad-keywords'
import { basePowerOf, isBlocker, isRush } from '../card-readers'
import { applies, explainTerms, firstOf } from '../score-sheet'
import { hasDrawOrSearch, isRemovalEvent } from './text-tests'

type OwnCounts = {
  myLife: number
  myHandSize: number
  myCharacterCount: number
  myStageCount: number
  myActiveDon: number
}

export type HardMainContext = OwnCounts & {
  oppLife: number
  oppActiveCharacterCount: number
  /** Characters with a printed power of 5000 or more. */
  oppHighPowerCount: number
  oppCanLethalNextTurn: boolean
  turn: number
}

/**
 * Builds the context for both the headless game and the practice board. A Character's `power` is its printed
 * power.
 */
export function buildHardMainContext(
  own: OwnCounts,
  opponent: { life: number; hasLeader: boolean; characters: readonly { rested: boolean; power: number }[] },
  turn: number,
): HardMainContext {
  // Rested Characters count as attackers here, though not in `oppActiveCharacterCount`. At 3 Life,
  // a Leader with 3 Characters makes 4 attackers and is a lethal threat; at 4 Life or more the
  // flag stays false however many there are.
  const attackers = opponent.characters.length + Number(opponent.hasLeader)
  return {
    ...own,
    oppLife: opponent.life,
    oppActiveCharacterCount: opponent.characters.filter((card) => !card.rested).length,
    oppHighPowerCount: opponent.characters.filter((card) => card.power >= 5000).length,
    oppCanLethalNextTurn: attackers >= own.myLife + 1 && own.myLife <= 3,
    turn,
  }
}

export type PlayKind = 'character' | 'event' | 'stage'

export type HardPlayCard = { meta: CardMeta; kind: PlayKind; cost: number }

export type HardMainCategory =
  | 'neutral'
  | 'develop'
  | 'blocker_defense'
  | 'rush_pressure'
  | 'search_draw'
  | 'removal_value'
  | 'removal_wasted'
  | 'stage_setup'
  | 'stage_replace'

export type HardMainBiasResult = { bonus: number; reasons: string[]; category: HardMainCategory }

type BiasTerm = readonly [label: string, points: number, applies: boolean, category?: HardMainCategory]
type BiasTable = (card: HardPlayCard, context: HardMainContext) => (BiasTerm | undefined)[]

const characterTerms: BiasTable = ({ meta, cost }, context) => {
  const { myCharacterCount, myLife, myHandSize, oppLife } = context
  const blocks = isBlocker(meta)
  const rushes = isRush(meta)
  // Within a group the conditions run from narrow to wide, and a card can meet several: a blocker
  // at 2 Life also fits the terms for 3 Life and for blockers in general. Putting a wide term
  // first would hide the higher points.
  const roles: (BiasTerm | undefined)[] = [
    firstOf(
      ['develop weak board', 14, myCharacterCount <= 1, 'develop'],
      ['grow board', 6, myCharacterCount <= 3, 'develop'],
    ),
    firstOf(
      ['blocker vs lethal threat', 28, blocks && context.oppCanLethalNextTurn, 'blocker_defense'],
      ['blocker at low life', 20, blocks && myLife <= 2, 'blocker_defense'],
      ['blocker preempt', 10, blocks && myLife <= 3, 'blocker_defense'],
      ['blocker value', 4, blocks],
    ),
    firstOf(
      ['rush for closeout', 22, rushes && oppLife <= 2, 'rush_pressure'],
      ['rush pressure', 10, rushes && oppLife <= 4, 'rush_pressure'],
      ['rush flexibility', 3, rushes],
    ),
  ]
  // The refill term comes after the roles and would override their category, so it repeats the one
  // they gave and names `search_draw` only if there was none.
  const refills = myHandSize <= 4 && hasDrawOrSearch(meta)
  const power = basePowerOf(meta)
  // Keeps free cards out of the divisions below. Cost 4 with 6000 power gives 1500, an efficient
  // body; cost 5 with 3000 gives 600, an inefficient one.
  const hasBody = cost > 0 && power > 0
  return [
    ...roles,
    [`refill hand (size=${myHandSize})`, 10, refills, categoryOf(roles) ?? 'search_draw'],
    ['efficient body', 6, hasBody && power / cost >= 1500],
    ['inefficient body', -4, hasBody && power / cost < 800 && cost >= 3],
  ]
}

/**
 * An event can both draw and remove. With 3 cards in hand and no target it gets 22 - 80 = -58, and
 * the category is `removal_wasted` because the removal group comes after the draw group.
 */
const eventTerms: BiasTable = ({ meta }, context) => {
  const { myHandSize } = context
  const draws = hasDrawOrSearch(meta)
  const removes = isRemovalEvent(meta)
  return [
    firstOf(
      [`draw/search at low hand (${myHandSize})`, 22, draws && myHandSize <= 3, 'search_draw'],
      ['draw/search early', 8, draws && myHandSize <= 5, 'search_draw'],
      ['draw at full hand', -6, draws],
    ),
    firstOf(
      ['removal vs real threat', 26, removes && hasRemovalTarget(context), 'removal_value'],
      ['no valuable removal target', -80, removes, 'removal_wasted'],
    ),
    ['low-info event', -2, !draws && !removes],
  ]
}

const stageTerms: BiasTable = (_, { myStageCount }) => [
  ['first stage', 8, myStageCount === 0, 'stage_setup'],
  ['would replace stage', -18, myStageCount > 0, 'stage_replace'],
]

const BIAS_TABLES: Record<PlayKind, BiasTable> = {
  character: characterTerms,
  event: eventTerms,
  stage: stageTerms,
}

/** Later terms override the category of earlier ones. */
function categoryOf(terms: (BiasTerm | undefined)[]): HardMainCategory | undefined {
  return terms.findLast((term) => applies(term) && term[3] !== undefined)?.[3]
}

/** Returns the bonus that a Hard side adds to the score of playing a card. */
export function hardMainBias(card: HardPlayCard, context: HardMainContext): HardMainBiasResult {
  const terms = BIAS_TABLES[card.kind](card, context)
  const { score, reasons } = explainTerms(terms)
  return { bonus: score, reasons, category: categoryOf(terms) ?? 'neutral' }
}

/**
 * One Character of high printed power is enough, rested or not; otherwise it takes two active
 * ones.
 */
export function hasRemovalTarget({ oppHighPowerCount, oppActiveCharacterCount }: HardMainContext): boolean {
  return oppHighPowerCount > 0 || oppActiveCharacterCount >= 2
}

/**
 * A bonus of exactly 0 passes. An inefficient body still passes with 2 or 3 Characters in play,
 * since 6 - 4 = 2, but with 4 in play and no other term it fails at -4.
 */
export function isUsefulPlay(card: HardPlayCard, context: HardMainContext): boolean {
  return hardMainBias(card, context).bonus >= 0
}

/** Whether a hand still contains a useful play. Only the practice board sets `needsStageRoom`. */
export function hasUsefulPlay(
  hand: readonly HardPlayCard[],
  context: HardMainContext,
  { needsStageRoom = false } = {},
): boolean {
  // A good bonus isn't enough: the card must also fit on the board and cost no more than the
  // active DON. An empty hand gives false.
  const hasRoom: Record<PlayKind, boolean> = {
    character: context.myCharacterCount < MAX_CHARACTERS,
    event: true,
    stage: !needsStageRoom || context.myStageCount < MAX_STAGE,
  }
  return hand.some(
    (card) => card.cost <= context.myActiveDon && hasRoom[card.kind] && isUsefulPlay(card, context),
  )
}
