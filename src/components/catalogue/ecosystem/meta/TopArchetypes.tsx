/*
 * Shows a horizontally scrolling row of the leaders used in the most public decks, taken from a
 * snapshot query that the parent owns. QueryResult takes that query and hands loaded data to the
 * render function, which chooses between an empty state and the list. Each listed leader becomes a
 * tile linking to its card page, or to a name search when it has no code.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { CrownIcon } from 'lucide-react'
import { HScroll } from '@/components/ui/h-scroll'
import { pluralize } from '@/lib/base/pluralize'
import type { EcoMetaSnapshot, TopLeader } from '@/lib/catalogue/ecosystem/meta-snapshot'
import { CardFace, cardPage, tileClass } from '../CardTile'
import { TileFooter } from '../DeckTile'
import { EcoEmpty, EcoSection } from '../EcoSection'
import { QueryResult } from '../QueryResult'
import { ColorIdentity } from './ColorIdentity'

export function TopArchetypes({ snapshot }: { snapshot: UseQueryResult<EcoMetaSnapshot> }) {
  // Counts every leader in the snapshot, although the list below stops at ten: with 14 leaders the
  // header counts 14 and ten tiles appear. Before data arrives the count is 0, which hides the
  // header text.
  const count = snapshot.data?.leaders.length ?? 0
  return (
    <EcoSection
      icon={CrownIcon}
      title="Top Archetypes"
      subtitle="Leaders appearing in the most public Holvane decks"
      action={count > 0 && pluralize(count, 'leader')}
    >
      <QueryResult query={snapshot} placeholder="h-77">
        {({ leaders }) =>
          leaders.length === 0 ? (
            <EcoEmpty
              title="Limited Holvane ecosystem data available."
              hint="Public decks will populate this section as the community publishes more."
            />
          ) : (
            <HScroll>
              {leaders.slice(0, 10).map((leader) => (
                <li key={leader.code ?? leader.name} className="w-40 shrink-0 snap-start">
                  <LeaderTile leader={leader} />
                </li>
              ))}
            </HScroll>
          )
        }
      </QueryResult>
    </EcoSection>
  )
}

function LeaderTile({ leader }: { leader: TopLeader }) {
  const { code, name, colors, colorLabel } = leader
  // Without a code there is no card to open, so the link searches for the name.
  const page = code ? cardPage('one-piece', code, name) : ({ to: '/search', search: { q: name } } as const)
  // The caption uses || so that an empty colour label, not just a missing one, falls through to
  // the code and then to a dash.
  return (
    <Link {...page} className={tileClass}>
      <CardFace
        name={name}
        imageUrl={leader.image_url}
        pictureCode={code}
        tag={<ColorIdentity colors={colors} label={colorLabel} />}
        lines={[colorLabel || code || '—']}
      >
        <TileFooter label="Public decks" value={pluralize(leader.deckCount, 'Deck')} />
      </CardFace>
    </Link>
  )
}
