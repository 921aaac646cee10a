/*
 * Shows how a card from a listing fares in public decks: tags, archetypes and cards played
 * alongside it. The listing is first reduced to a card code, which drives a single query, and the
 * panel stays hidden until that brings something to show. TagBadge and Chips then render the
 * parts, and linkToCode builds the links to card pages.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import {
  FlameIcon,
  LayersIcon,
  ShieldCheckIcon,
  SparklesIcon,
  TrendingUpIcon,
  WrenchIcon,
} from 'lucide-react'
import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { Chip } from '@/components/ui/chip'
import { Panel } from '@/components/ui/panel'
import { pluralize } from '@/lib/base/pluralize'
import type { MetaTag } from '@/lib/catalogue/ecosystem/card-play'
import { deriveCardCode } from '@/lib/discovery/market/card-code'
import { listingIntelligenceQuery } from '@/lib/discovery/market/listing-intelligence'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'

/**
 * TagBadge looks tags up here without a fallback, so each value of MetaTag needs an entry.
 */
const TAGS = {
  META_STAPLE: { label: 'Meta Staple', icon: ShieldCheckIcon, tone: 'gold' },
  HOT: { label: 'Hot in Meta', icon: FlameIcon, tone: 'warn' },
  RISING: { label: 'Rising', icon: TrendingUpIcon, tone: 'good' },
  TECH_CARD: { label: 'Tech Card', icon: WrenchIcon, tone: 'neutral' },
  BENCHMARKED: { label: 'Benchmarked', icon: SparklesIcon, tone: 'info' },
} as const

/**
 * The address spells the game 'one-piece', unlike the 'one_piece' in listings, and uses lower
 * case, so OP01-001 becomes op01-001. The const assertion keeps the path a literal type, which the
 * typed Link relies on.
 */
const linkToCode = (code: string) =>
  ({ to: '/card/$game/$slug', params: { game: 'one-piece', slug: code.toLowerCase() } }) as const

/** How a One Piece single is played in the public decks. Hidden if none of them contains the card. */
export function ListingIntelligencePanel({ listing }: { listing: ListingRecord }) {
  const isPlayable = listing.game === 'one_piece' && listing.category === 'singles'
  // Other games and categories give null instead of returning early, because the useQuery below
  // must run on every render. The query function therefore has to accept null.
  const code = isPlayable ? deriveCardCode(listing.set_code, listing.card_number, listing.title) : null
  const { data } = useQuery(listingIntelligenceQuery(code))
  // The lists decide, not the deck count: a single paired card gives 0 + 0 + 1 and shows the
  // panel, while three empty lists hide it even if deckCount is above zero. Loading and failure
  // without data also show nothing.
  if (!data || data.tags.length + data.archetypes.length + data.pairedCards.length === 0) return null

  // This deckCount is the card's own total. The archetypes carry a field of the same name, which
  // is renamed to decks in their loop to keep the two apart.
  const { card, tags, archetypes, pairedCards, deckCount, totalDecksScanned } = data
  return (
    <Panel asChild className="grid grid-cols-1 gap-3">
      <section aria-label="Holvane Ecosystem">
        <div className="flex flex-wrap items-center justify-between gap-x-2">
          <h2 className="flex items-center gap-1.5 font-sans text-sm">
            <LayersIcon aria-hidden className="size-4 text-gold" />
            Holvane Ecosystem
          </h2>
          {deckCount > 0 && (
            <p className="text-ink-faint text-xs">
              In {deckCount} of {totalDecksScanned} public decks
            </p>
          )}
        </div>
        <div className="flex flex-wrap gap-1.5">
          {tags.map((tag) => (
            <TagBadge key={tag} tag={tag} />
          ))}
        </div>
        <Chips title="Used in">
          {archetypes.map(({ key, label, deckCount: decks }) => (
            <Chip key={key} asChild title={pluralize(decks, 'public deck')} className="max-w-full">
              <Link to="/meta">
                <span className="truncate">{label}</span>
                <span className="text-ink-faint">×{decks}</span>
              </Link>
            </Chip>
          ))}
        </Chips>
        <Chips title="Frequently played with">
          {pairedCards.slice(0, 5).map((paired) => (
            <Chip
              key={paired.code}
              asChild
              title={`Shares ${pluralize(paired.sharedDecks, 'deck')}`}
              className="max-w-full"
            >
              <Link {...linkToCode(paired.code)}>
                <span className="truncate">{paired.name}</span>
                <span className="text-ink-faint text-xs">{paired.code}</span>
              </Link>
            </Chip>
          ))}
        </Chips>
        {card && (
          <Link {...linkToCode(card.code)} className="link mt-1 w-fit text-sm">
            View full card ecosystem →
          </Link>
        )}
      </section>
    </Panel>
  )
}

function TagBadge({ tag }: { tag: MetaTag }) {
  const { label, icon: Icon, tone } = TAGS[tag]
  return (
    <Badge tone={tone}>
      <Icon aria-hidden />
      {label}
    </Badge>
  )
}

/**
 * The length check works because callers pass one mapped array as the only child, which React
 * hands over as it is. With a second child next to it, children would be an outer array of two,
 * and the title would remain above an empty list.
 */
function Chips({ title, children }: { title: string; children: ReactNode[] }) {
  if (children.length === 0) return null
  return (
    <div>
      <h3 className="mb-1.5 font-medium font-sans text-ink-faint text-xs">{title}</h3>
      <div className="flex flex-wrap gap-x-2 gap-y-2.5">{children}</div>
    </div>
  )
}
