import type { EffectPrompt } from '@/lib/dozad-prompts'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'
import { logBattle, notify, type Table, writeConsole } from '../table'
import { autoExecuteSteps, summarizeStep } from './automatic-steps'

/** An effect of the enemy never waits for the player: the steps that need a choice are dropped. */
export function resolveEnemyEffect(
  table: Table,
  { cardName, timing }: EffectPrompt,
  { automatic: kept, dropped }: { automatic: GuidedStep[]; dropped: number },
): void {
  if (import.meta.env?.DEV) {
    writeConsole(table, 'log', '[ai-effect]', {
      actorSide: 'enemy',
      controllerSide: 'enemy',
      source: cardName,
      timing,
      executor: kept.length > 0 ? 'autoExecuteSteps' : 'none',
      fallback: dropped > 0 ? `AI effect unresolved: ${dropped} choice step(s)` : null,
    })
  }

  if (kept.length === 0) {
    logBattle(table, `AI effect unresolved — ${timing} on ${cardName} (requires choices)`, undefined, 'enemy')
    notify(table, 'warning', `Enemy ${cardName} effect skipped (needs choices)`)
    return
  }
  autoExecuteSteps(table, kept, 'enemy')
  const skipped = dropped > 0 ? ` (${dropped} choice step(s) skipped)` : ''
  logBattle(table, `AI effect auto-resolved — ${timing} on ${cardName}${skipped}`, undefined, 'enemy')
  notify(table, 'info', `Enemy activated ${cardName} — ${kept.map(summarizeStep).join(', ')}`)
}
