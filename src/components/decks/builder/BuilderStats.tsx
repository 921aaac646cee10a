import { Collapsible } from '@/components/ui/collapsible'
import { type DeckStats, formatAvgCost } from '@/lib/decks/deck-stats'
import { DeckStatsPanel } from '../DeckStatsPanel'

export function BuilderStats({ stats }: { stats: DeckStats }) {
  return (
    <Collapsible open title={<h2>Stats</h2>} className="mt-3">
      <DeckStatsPanel
        tiles={[
          ['Avg cost', formatAvgCost(stats)],
          ['Total', stats.total],
          ['1k counter', stats.counter1k],
          ['2k counter', stats.counter2k],
          ['No counter', stats.noCounter],
          ['Events', stats.counts.Event],
          ['Stages', stats.counts.Stage],
          ['Chars', stats.counts.Character],
        ]}
        curve={stats.curve}
        colorsTitle="Colors"
        colors={[...stats.colors]}
      />
    </Collapsible>
  )
}
