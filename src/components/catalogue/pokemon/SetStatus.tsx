import { Badge } from '@/components/ui/badge'
import type { PokemonSetSummary } from '@/lib/catalogue/pokemon/pokemon-sets.server'

export function SetStatus({
  set,
}: {
  set: Pick<PokemonSetSummary, 'synced_card_count' | 'cards_with_prices'>
}) {
  if (set.synced_card_count === 0) return <Badge tone="warn">Coming soon</Badge>
  if (set.cards_with_prices > 0) return <Badge tone="good">Market data available</Badge>
  return <Badge tone="info">Cards available</Badge>
}
