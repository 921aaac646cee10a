/*
 * Shows the seller's favorite games, meetup area and couriers as titled groups. Empty groups are
 * dropped, and the panel disappears when none remain.
 */
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { COURIERS, GAMES } from '@/data/marketplace'
import type { Tables } from '@/lib/backend/database-types'
import { labelOf } from '@/lib/listings/labels'

export function SellerPreferences({ seller }: { seller: Tables<'profiles'> }) {
  const games = seller.favorite_games.map((game) => labelOf(GAMES, game))
  // An entry that matches no known courier is shown as stored instead of being lost.
  const couriers = seller.preferred_shipping.map(
    (entry) => COURIERS.find(({ key }) => key === entry)?.label ?? entry,
  )
  // Empty lists turn into `false`, so the filter removes them together with a missing meetup area.
  // A seller with two games and nothing else gets just "Favorite games". The groups keep the order
  // written here, since `Object.entries` follows insertion order for such keys.
  const groups = Object.entries({
    'Favorite games': games.length > 0 && <Chips labels={games} />,
    'Preferred meetup': seller.preferred_meetup_area,
    'Preferred shipping': couriers.length > 0 && <Chips labels={couriers} />,
  }).filter(([, content]) => content)
  if (groups.length === 0) return null
  return (
    <Panel asChild>
      <section>
        <h2 className="mb-3 font-sans text-ink-soft text-xs uppercase tracking-wider">Trust & Preferences</h2>
        <dl className="grid grid-cols-1 gap-2.5 sm:grid-cols-3">
          {groups.map(([title, content]) => (
            <div
              key={title}
              className="max-sm:flex max-sm:items-baseline max-sm:justify-between max-sm:gap-3"
            >
              <dt className="shrink-0 text-ink-faint text-sm">{title}</dt>
              <dd className="wrap-anywhere flex flex-wrap gap-1.5 text-md max-sm:justify-end sm:mt-1">
                {content}
              </dd>
            </div>
          ))}
        </dl>
      </section>
    </Panel>
  )
}

/**
 * The set drops repeated labels, which would otherwise also give React duplicate keys.
 */
function Chips({ labels }: { labels: string[] }) {
  return [...new Set(labels)].map((label) => <Badge key={label}>{label}</Badge>)
}
