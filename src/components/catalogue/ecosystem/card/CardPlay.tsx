import { CrownIcon, LayersIcon, LinkIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { HScroll } from '@/components/ui/h-scroll'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { pluralize } from '@/lib/base/pluralize'
import type { CardEcosystem } from '@/lib/catalogue/ecosystem/card-play'
import type { CardEcosystemView } from '@/lib/catalogue/ecosystem/use-card-ecosystem'
import { CardTile, narrowSlotClass } from '../CardTile'
import { DeckTile } from '../DeckTile'
import { EcoEmpty, EcoSection } from '../EcoSection'
import { QueryResult } from '../QueryResult'
import { Tag, Tags } from '../Tag'

const NEVER_PLAYED: CardEcosystem = {
  card: null,
  decks: [],
  deckCount: 0,
  pairedCodes: [],
  totalDecksScanned: 0,
}

type PlayedProps = Pick<CardEcosystemView, 'play'> & {
  placeholder: string
  children: (play: CardEcosystem) => ReactNode
}

function Played({ play, placeholder, children }: PlayedProps) {
  if (!play) return children(NEVER_PLAYED)
  return (
    <QueryResult query={play} placeholder={placeholder}>
      {children}
    </QueryResult>
  )
}

export function Playability({ play, card }: CardEcosystemView) {
  return (
    <EcoSection icon={CrownIcon} title="Playability" subtitle="Holvane ecosystem presence for this card">
      <Played play={play} placeholder="h-28">
        {({ card: row, deckCount, totalDecksScanned }) => (
          <Panel className="grid grid-cols-1 gap-2.5">
            <Tags>
              <PresenceTag deckCount={deckCount} />
              {deckCount > 0 && (
                <Tag>
                  In {deckCount} of {totalDecksScanned} public decks
                </Tag>
              )}
            </Tags>
            <p className="wrap-anywhere whitespace-pre-line text-ink-soft text-md">
              {row?.effect || `Still gathering benchmark signals for ${card.displayName}.`}
            </p>
          </Panel>
        )}
      </Played>
    </EcoSection>
  )
}

function PresenceTag({ deckCount }: { deckCount: number }) {
  if (deckCount === 0) return <Tag tone="niche">Limited Holvane ecosystem data</Tag>
  return deckCount >= 5 ? <Tag tone="hot">Meta Staple</Tag> : <Tag tone="rising">Emerging in Holvane</Tag>
}

export function TopDecks({ play, game }: CardEcosystemView) {
  return (
    <EcoSection
      icon={LayersIcon}
      title="Top Decks Using This Card"
      subtitle="Public Holvane decks that include this card"
    >
      <Played play={play} placeholder="h-47">
        {({ decks }) =>
          decks.length === 0 ? (
            <EcoEmpty
              title="Limited Holvane ecosystem data available."
              hint="This card hasn't appeared in any public decks yet."
            />
          ) : (
            <HScroll>
              {decks.map((deck, place) => (
                <DeckTile
                  key={deck.id}
                  game={game}
                  deck={deck}
                  tag={
                    <Tag tone={place === 0 ? 'hot' : 'rising'} isOnPicture>
                      {place === 0 ? 'TOP DECK' : 'PUBLIC'}
                    </Tag>
                  }
                  footer={['Format', deck.format]}
                />
              ))}
            </HScroll>
          )
        }
      </Played>
    </EcoSection>
  )
}

export function PairedCards({ play, leader, game, isOnePiece, card }: CardEcosystemView) {
  return (
    <EcoSection
      icon={LinkIcon}
      title="Usually Played With"
      subtitle="Cards that co-occur with this one across public Holvane decks"
    >
      {leader.isLoadingError ? (
        <QueryError compact onRetry={leader.refetch} replacesRouteContent={false} />
      ) : (
        <Played play={play} placeholder="h-59 sm:h-64">
          {({ pairedCodes }) =>
            pairedCodes.length === 0 ? (
              <EcoEmpty
                title="Still gathering benchmark signals."
                hint={`Co-occurrence pairs will appear as more public decks include ${card.displayName}.`}
              />
            ) : (
              <HScroll>
                {pairedCodes.map(({ code, name, image_url, sharedDecks }) => (
                  <li key={code} className={narrowSlotClass}>
                    <CardTile
                      game={game}
                      code={code}
                      name={name}
                      imageUrl={image_url}
                      isOnePiece={isOnePiece}
                      meta={`×${pluralize(sharedDecks, 'deck')}`}
                    />
                  </li>
                ))}
              </HScroll>
            )
          }
        </Played>
      )}
    </EcoSection>
  )
}
