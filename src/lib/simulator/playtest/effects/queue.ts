import { buildPrompt, type EffectPromptOption, extractTriggerText } from '@/lib/dozad-prompts'
import { classifyEffect } from '@/lib/simulator/effect-text/classify'
import { parseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import { type EffectTiming, TIMING_MARKERS } from '@/lib/simulator/effect-text/timing'
import { findOnBoard, locate } from '@/lib/simulator/engine/board'
import { dataOf, nameOf } from '../card-data'
import { boardOf, logBattle, moveCardSilently, type OnSide, type Table } from '../table'
import { autoExecuteSteps, withoutQuestions } from './automatic-steps'
import { planEnemySteps, resolveEnemyEffect } from './enemy-effects'
import { conditionFacts, effectHost } from './host'
import { stepsForPlayer } from './player-steps'

export type RaisedEffect = OnSide & { timing: EffectTiming; uid: string }

/**
 * Raises a card's effect of the given timing, for either side. Does nothing if the card has no such effect.
 * The player is asked before any of their [Trigger] effects is used, since that costs the card.
 */
export function enqueueEffectPrompt(table: Table, { timing, uid, side = 'player' }: RaisedEffect): void {
  const card = findOnBoard(boardOf(table, side), uid)
  if (!card) return
  const source = { meta: dataOf(table.state, card), side, cardUid: uid, cardName: nameOf(table.state, card) }
  const prompt = buildPrompt(timing, source, table.chance.now())
  if (!prompt) return

  const host = effectHost(table.state, side)
  const facts = { ...conditionFacts(host), opponentLifeCount: host.opponentLifeCount }
  const { kind, executable, reason } = classifyEffect(parseGuidedSteps(prompt.effectText, timing), facts)
  const decided = isGated(prompt.effectText, timing) ? [] : withoutQuestions(executable, facts, side)
  const automatic =
    side === 'enemy'
      ? planEnemySteps(table, uid, { text: prompt.effectText, executable, automatic: decided })
      : decided
  const isAutomatic = automatic.length === executable.length && !(timing === 'Trigger' && side === 'player')
  const effect = `${timing} on ${prompt.cardName}`

  if (kind === 'noop') {
    logBattle(table, `Effect skipped — ${effect} (${reason})`, undefined, side)
  } else if (isAutomatic) {
    logBattle(table, `Effect auto-resolved — ${effect}`, undefined, side)
    autoExecuteSteps(table, executable, { side, uid })
    if (timing === 'Trigger') trashUsedTrigger(table, { side, uid })
  } else if (side === 'enemy') {
    const dropped = executable.length - automatic.length
    resolveEnemyEffect(table, { ...prompt, uid }, { kept: automatic, dropped })
    if (timing === 'Trigger' && automatic.length > 0) trashUsedTrigger(table, { side, uid })
  } else {
    table.set({ effectPromptQueue: [...table.state.effectPromptQueue, { ...prompt, uid }] })
    logBattle(table, `Effect detected — ${prompt.title.replace('?', '')} (${prompt.cardName})`)
  }
}

/**
 * Whether a condition precedes the timing's tag, as in "[DON!! x1] [On K.O.] …". Such a condition isn't
 * parsed as a step, but may rule out the effect.
 */
function isGated(effectText: string, timing: EffectTiming): boolean {
  const tag = TIMING_MARKERS[timing].exec(effectText)
  const before = effectText.slice(0, (tag?.index ?? 0) + (tag?.groups?.anchor?.length ?? 0))
  return /\[(?:DON!! ?[x×] ?\d+|(?:Your|Opponent['’]s) Turn)\]$/i.test(before)
}

/** Trashes the card of a used [Trigger], unless the effect played the card or adds it to the hand. */
export function trashUsedTrigger(table: Table, { side = 'player', uid }: OnSide & { uid: string }): void {
  const found = locate(boardOf(table, side), uid)
  if (found?.from !== 'hand' && found?.from !== 'life') return
  if (/add this card to your hand/i.test(extractTriggerText(dataOf(table.state, found.card)?.effect) ?? ''))
    return
  moveCardSilently(table, side, uid, 'trash')
  logBattle(table, `[Trigger] used — ${nameOf(table.state, found.card)} → Trash`, undefined, side)
}

export function handleEffectPromptAction(
  table: Table,
  { id }: { id: EffectPromptOption['id'] | 'dismiss' },
): void {
  const [prompt, ...effectPromptQueue] = table.state.effectPromptQueue
  if (!prompt) return
  table.set({ effectPromptQueue })
  if (id === 'dismiss') return

  const { timing, cardName, effectText, side, uid } = prompt
  const label = prompt.options.find((option) => option.id === id)?.label ?? id
  logBattle(table, `${timing} → "${label}" on ${cardName}`, undefined, side)
  if (id === 'resolve' || id === 'activate') {
    const request = {
      cardUid: uid,
      cardName,
      timing: `[${timing}]`,
      effectText,
      steps: stepsForPlayer(effectText, timing),
      onResolved: timing === 'Trigger' ? ({ type: 'trashUsedTrigger', uid } as const) : undefined,
    }
    table.run({ type: 'openResolution', request, side })
  } else if (id === 'hand' || id === 'trash') {
    // A card taken as damage is in the hand already. One that was only revealed is still in the Life area
    const from = locate(boardOf(table, side), uid)?.from
    if (from === 'life' || (from === 'hand' && id === 'trash'))
      moveCardSilently(table, side, uid, id, { bottom: id === 'hand' })
  }
}
