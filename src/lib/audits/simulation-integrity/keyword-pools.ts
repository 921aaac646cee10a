import { queryOptions } from '@tanstack/react-query'
import { readAll } from '@/lib/backend/read-all'
import { supabase } from '@/lib/backend/supabase'
import { groupBy } from '@/lib/base/group-by'
import type { DozadCardRow } from '@/lib/dozad-cards'
import { getCombatFlags, hasTiming } from '@/lib/dozad-keywords'
import { extractTriggerText } from '@/lib/dozad-prompts'
import { parseGuidedSteps } from '@/lib/simulator/effect-text/parse'
import type { GuidedStepKind } from '@/lib/simulator/effect-text/steps'

export type PoolCard = Pick<DozadCardRow, 'code' | 'name' | 'type' | 'power' | 'cost' | 'color' | 'effect'>

/** Reads every card whose text contains the keyword. */
export const keywordPoolQuery = (keyword: 'Blocker' | 'Trigger') =>
  queryOptions({
    queryKey: ['keyword-pool', keyword],
    queryFn: (): Promise<PoolCard[]> =>
      readAll(() =>
        supabase
          .from('dozad_cards')
          .select('code, name, type, power, cost, color, effect')
          .ilike('effect', `%[${keyword}]%`)
          .order('code'),
      ),
    gcTime: 0,
  })

/**
 * Counts the cards by a field's value, the most frequent first. Equally frequent numbers are sorted, other
 * values keep their order.
 */
function countBy(cards: PoolCard[], field: 'color' | 'cost' | 'type'): [key: string, count: number][] {
  const rank = (key: string | number) => (typeof key === 'number' ? key : Number.MAX_SAFE_INTEGER)
  return [...groupBy(cards, (card) => card[field] ?? '—')]
    .sort(([keyA, a], [keyB, b]) => b.length - a.length || rank(keyA) - rank(keyB))
    .map(([key, group]) => [String(key), group.length])
}

export function summarizeBlockers(cards: PoolCard[]) {
  return {
    total: cards.length,
    detected: cards.filter((card) => getCombatFlags(card).isBlocker).length,
    issues: cards.filter(({ power }) => power === null),
    byColor: countBy(cards, 'color'),
    byCost: countBy(cards, 'cost'),
  }
}

const AI_SAFE_KINDS = new Set<GuidedStepKind>([
  'drawCards',
  'deckTopToLife',
  'lifeTopToTrash',
  'revealTopLife',
  'attachDon',
  'restDon',
  'returnDon',
  'conditionCheck',
])

export function summarizeTriggers(cards: PoolCard[]) {
  const withText = cards.filter(({ effect }) => extractTriggerText(effect))
  const parsed = withText
    .map(({ effect }) => parseGuidedSteps(effect, 'Trigger'))
    .filter((steps) => steps.length > 0)
  const auto = parsed.filter((steps) => steps.every(({ kind }) => AI_SAFE_KINDS.has(kind))).length
  return {
    total: cards.length,
    detected: cards.filter((card) => hasTiming(card, 'Trigger')).length,
    withText: withText.length,
    auto,
    choice: parsed.length - auto,
    unknown: cards.length - parsed.length,
    byColor: countBy(cards, 'color'),
    byType: countBy(cards, 'type'),
  }
}
