/*
 * Shows the newest public decks from the snapshot as a row of tiles. QueryResult passes the loaded
 * data to the function inside it, which renders either a notice or the tiles. Decks of both games
 * can stand side by side, so each tile works out its game from its own deck's format.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { TrendingUpIcon } from 'lucide-react'
import { HScroll } from '@/components/ui/h-scroll'
import type { EcoMetaSnapshot } from '@/lib/catalogue/ecosystem/meta-snapshot'
import { DeckTile } from '../DeckTile'
import { EcoEmpty, EcoSection } from '../EcoSection'
import { QueryResult } from '../QueryResult'
import { Tag } from '../Tag'
import { ColorIdentity } from './ColorIdentity'

export function RecentDecks({ snapshot }: { snapshot: UseQueryResult<EcoMetaSnapshot> }) {
  // Counts all decks in the snapshot, not the tiles: 25 decks give "25 total" above 10 tiles.
  // Until data arrives the count is 0, and the action is then false, so no "0 total" shows.
  const count = snapshot.data?.decks.length ?? 0
  return (
    <EcoSection
      icon={TrendingUpIcon}
      title="Recent Public Decks"
      subtitle="Latest community builds published to Holvane"
      action={count > 0 && `${count} total`}
    >
      <QueryResult query={snapshot} placeholder="h-47">
        {({ decks }) =>
          decks.length === 0 ? (
            <EcoEmpty
              title="No public decks in the Holvane ecosystem yet."
              hint="Decks published to the Holvane Deck Library will appear here."
            />
          ) : (
            <HScroll>
              {decks.slice(0, 10).map((deck) => (
                <DeckTile
                  key={deck.id}
                  game={deck.format === 'PKM' ? 'pokemon' : 'one-piece'}
                  deck={deck}
                  isOnePiece={deck.format !== 'PKM'}
                  tag={
                    <Tag tone="rising" isOnPicture>
                      {deck.unique} unique
                    </Tag>
                  }
                  colors={<ColorIdentity colors={deck.colors} label={deck.colorLabel} />}
                  footer={[deck.colorLabel || 'Public deck', deck.format]}
                />
              ))}
            </HScroll>
          )
        }
      </QueryResult>
    </EcoSection>
  )
}
