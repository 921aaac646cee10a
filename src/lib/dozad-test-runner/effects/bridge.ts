/*
 * Carries out a card's effects on the two sides of a headless game. The matching effects run one
 * after another: each is turned into engine actions with their targets already chosen, resolved on
 * a temporary board, and copied back to the sides. Only then is the next effect planned, so it
 * sees what the earlier one changed. The totals end up in a summary and, if the caller passes a
 * report, in its running counters.
 */
import { MAX_CHARACTERS } from '@/data/starter-decks'
import type { SimCard, SimSide } from '@/lib/dozad-ai/sim-side'
import { type EffectTiming, type ParsedEffect, parseCardEffects } from '@/lib/simulator/engine/action-parser'
import type { IdFactory } from '@/lib/simulator/engine/don-operations'
import {
  type EngineAction,
  hasFailed,
  type ResolveResult,
  resolveActions,
} from '@/lib/simulator/engine/executor'
import type { BenchmarkParityReport } from '@/lib/simulator/engine/parity-report'
import { buildBoardFromSim, syncSimSide } from './sim-board'
import { adaptParsedAction, inferHints, SELF_UID } from './targets'

export type EffectInput = {
  card: SimCard
  /** The card's owner. */
  me: SimSide
  op?: SimSide
  timings?: readonly EffectTiming[]
  report?: BenchmarkParityReport
  /** Receives the cards that the effects trash, since a side has no trash. */
  departed?: SimCard[]
  idFactory?: IdFactory
}

/**
 * The dispatched, resolved and failed counts come from the results that the engine returned.
 * Unmappable actions never reached it, so they are counted separately.
 */
export type EngineEffectSummary = {
  effectsMatched: number
  actionsDispatched: number
  actionsResolved: number
  actionsUnmappable: number
  resolverFailures: number
  resolutions: ResolveResult[]
}

/** Runs a card's effects through the engine. It changes the sides and the report in place. */
export function engineExecuteOnPlayEffects(input: EffectInput): EngineEffectSummary {
  const { card, me, op, timings = ['OnPlay'], report, departed, idFactory } = input
  const effects = parseCardEffects(card).filter(({ timing }) => timings.includes(timing))
  const resolutions: ResolveResult[] = []
  let actionsUnmappable = 0
  for (const effect of effects) {
    // This must stay inside the loop: the targets and the room depend on the sides as the previous
    // effect left them.
    const { actions, unmappable } = planActions(effect, input)
    actionsUnmappable += unmappable
    // Such an effect still counts as matched, but it adds no resolution.
    if (actions.length === 0) continue
    const board = buildBoardFromSim(me, op)
    const resolution = resolveActions(board, actions, { idFactory })
    // Needs the board from before the run as well, since the DON!! gained are worked out as the
    // difference between the two boards.
    const trashed = syncSimSide(me, op, board, resolution.board)
    departed?.push(...trashed)
    resolutions.push(resolution)
  }

  const results = resolutions.flatMap((resolution) => resolution.results)
  const summary = {
    effectsMatched: effects.length,
    actionsDispatched: results.length,
    actionsResolved: results.filter(({ status }) => status === 'ok').length,
    actionsUnmappable,
    resolverFailures: results.filter(hasFailed).length,
    resolutions,
  }
  if (report && effects.length > 0) addToReport(report, summary)
  return summary
}

/** Converts an effect into engine actions. All its targets are chosen before the first action runs. */
function planActions(
  effect: ParsedEffect,
  { card, me, op }: EffectInput,
): { actions: EngineAction[]; unmappable: number } {
  // Trashing the card itself is a cost, so it comes before the actions it pays for.
  const actions: EngineAction[] = effect.cost?.trashSelf ? [{ kind: 'trash', uids: [card.uid] }] : []
  let room = MAX_CHARACTERS - me.characters.length
  let unmappable = 0
  for (const parsed of effect.actions) {
    const hints = inferHints(parsed, me, op)
    const action =
      hints && adaptParsedAction(parsed, hints.targetUid === SELF_UID ? { targetUid: card.uid } : hints)
    const needsRoom = action?.kind === 'playFromZone'
    if (!action || (needsRoom && room <= 0)) {
      // Only this action is skipped; the rest of the effect still runs.
      unmappable++
      continue
    }
    // Reserves the place at once, because the side doesn't change while planning. With four
    // Characters, a first play lowers the room from 1 to 0 and a second one is refused.
    if (needsRoom) room--
    actions.push(action)
  }
  return { actions, unmappable }
}

function addToReport(report: BenchmarkParityReport, summary: EngineEffectSummary): void {
  // Rises by one for each run with a matching effect, however many effects matched.
  report.effectsParsed++
  report.effectExecutionsRun += summary.resolutions.length
  report.effectActionsResolved += summary.actionsResolved
  report.effectsExecuted += summary.actionsResolved
  report.effectActionsUnmappable += summary.actionsUnmappable
  report.effectResolverFailures += summary.resolverFailures
}
