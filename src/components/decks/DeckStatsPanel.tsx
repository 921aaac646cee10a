import { Panel } from '@/components/ui/panel'
import { pluralize } from '@/lib/base/pluralize'
import { COST_BUCKETS, type DeckStats } from '@/lib/decks/deck-stats'
import { Caption } from './Caption'
import { ColorChip } from './ColorChips'
import { type Stat, Stats } from './Stats'

type DeckStatsPanelProps = {
  tiles: Stat[]
  curve: DeckStats['curve']
  /** Whether costs without cards are shown, too, with a flat bar and a 0. */
  showsEmptyCosts?: boolean
  colorsTitle: string
  colors: [color: string, copies: number][]
}

const TALLEST_BAR = 88
const FLATTEST_BAR = 4

export function DeckStatsPanel({
  tiles,
  curve,
  showsEmptyCosts = false,
  colorsTitle,
  colors,
}: DeckStatsPanelProps) {
  const largest = Math.max(1, ...Object.values(curve))
  const inWords = COST_BUCKETS.map((cost) => `cost ${cost}: ${pluralize(curve[cost], 'card')}`).join(', ')
  return (
    <>
      <Stats stats={tiles} className="grid-cols-3 sm:grid-cols-4" />
      <Panel className="mt-2">
        <Caption>Cost curve</Caption>
        <div
          role="img"
          aria-label={inWords}
          className="mt-2 grid h-32 grid-cols-7 items-end gap-2 text-center text-xs tabular-nums"
        >
          {COST_BUCKETS.map((cost) => (
            <div key={cost}>
              {(curve[cost] > 0 || showsEmptyCosts) && (
                <>
                  {curve[cost]}
                  <div
                    className="rounded-t-[4px] bg-gold/70"
                    style={{
                      height: Math.max(FLATTEST_BAR, Math.round((curve[cost] / largest) * TALLEST_BAR)),
                    }}
                  />
                </>
              )}
              <div className="pt-1 text-ink-faint">{cost}</div>
            </div>
          ))}
        </div>
        {colors.length > 0 && (
          <>
            <Caption className="mt-4">{colorsTitle}</Caption>
            <div className="mt-2 flex flex-wrap gap-1.5">
              {colors.map(([color, copies]) => (
                <ColorChip key={color} color={color}>
                  {color} · {copies}
                </ColorChip>
              ))}
            </div>
          </>
        )}
      </Panel>
    </>
  )
}
