import { buildPrompt, type EffectPromptOption } from '@/lib/dozad-prompts'
import { parseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'
import { findOnBoard } from '@/lib/simulator/engine/board'
import { dataOf, nameOf } from '../card-data'
import { boardOf, logBattle, type OnSide, type Table } from '../table'
import type { FollowUps } from './effect-state'

export type RaisedEffect = OnSide & { timing: EffectTiming; uid: string; onAnswer?: FollowUps }

/** Every timed effect of either side comes through here. A card without the timing raises nothing. */
export function enqueueEffectPrompt(
  table: Table,
  { timing, uid, side = 'player', onAnswer }: RaisedEffect,
): void {
  const card = findOnBoard(boardOf(table, side), uid)
  if (!card) return
  const source = { meta: dataOf(table.state, card), side, cardUid: uid, cardName: nameOf(table.state, card) }
  const prompt = buildPrompt(timing, source, table.chance.now())
  // The enemy's effects never wait for the player
  if (!prompt || side === 'enemy') return
  table.set({ effectPromptQueue: [...table.state.effectPromptQueue, { ...prompt, onAnswer }] })
  logBattle(table, `Effect detected — ${prompt.title.replace('?', '')} (${prompt.cardName})`)
}

export function handleEffectPromptAction(
  table: Table,
  { id }: { id: EffectPromptOption['id'] | 'dismiss' },
): void {
  const [prompt, ...effectPromptQueue] = table.state.effectPromptQueue
  if (!prompt) return
  table.set({ effectPromptQueue })
  if (id === 'dismiss') return

  const { timing, cardName, effectText, side } = prompt
  const label = prompt.options.find((option) => option.id === id)?.label ?? id
  logBattle(table, `${timing} → "${label}" on ${cardName}`, undefined, side)
  if (id === 'resolve' || id === 'activate') {
    const request = {
      cardName,
      timing: `[${timing}]`,
      effectText,
      steps: parseGuidedSteps(effectText, timing),
    }
    table.run({ type: 'openResolution', request, side })
  }
  const followUp = prompt.onAnswer?.[id]
  if (followUp) table.run(followUp)
}
