/*
 * Lays out one finished search result as four groups: archetypes, decks, cards and listings. Each
 * group maps its entries to list items and hands them to Group, which adds the heading and the
 * count or drops out when it has no items. Archetypes, decks and listings share the Row layout,
 * while cards use picture tiles in a denser grid. Nothing is fetched here, so the caller has to
 * deal with loading, errors and a wholly empty result first.
 */
import { Link } from '@tanstack/react-router'
import { PackageIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { CardFace, tileClass } from '@/components/catalogue/ecosystem/CardTile'
import { TilePicture } from '@/components/discovery/home/HighlightTile'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { formatPrice } from '@/lib/base/format-price'
import { thumbUrl } from '@/lib/base/images/image-urls'
import type { EcosystemSearchResult } from '@/lib/discovery/search/ecosystem-search'
import { gameForCard, linkToCard, linkToDeck } from '@/lib/discovery/search/search-rules'

type SearchResultsProps = {
  results: EcosystemSearchResult
  /** Whether there may be more listings than these. */
  isCut: boolean
}

export function SearchResults({ results, isCut }: SearchResultsProps) {
  // The query comes from the result itself, so the link to all listings searches for the same text
  // that these rows answer. The fallback flag changes only the heading of the last group, not its
  // rows.
  const { query, archetypes, decks, cards, listings, fellBackToListings } = results
  return (
    <>
      <Group title="Archetypes">
        {archetypes.map(({ key, label, deckCount }) => (
          <Row
            key={key}
            link={{ to: '/meta' }}
            title={label}
            detail={`${deckCount} decks`}
            trailing={<Badge>Archetype</Badge>}
          />
        ))}
      </Group>
      <Group title="Decks">
        {decks.map(({ id, name, leader_label, format }) => (
          <Row
            key={id}
            link={linkToDeck(id)}
            title={name}
            detail={`${format.toUpperCase()} · ${leader_label}`}
            trailing={<Badge>Deck</Badge>}
          />
        ))}
      </Group>
      <Group title="Cards" columns="grid-cols-2 min-[23rem]:grid-cols-3 sm:grid-cols-6">
        {cards.map((card) => (
          <li key={card.code}>
            <Link {...linkToCard(card)} className={tileClass}>
              <CardFace
                name={card.name}
                imageUrl={card.image_url}
                pictureCode={gameForCard(card.code) === 'one-piece' ? card.code : null}
                lines={[card.code]}
              />
            </Link>
          </li>
        ))}
      </Group>
      <Group
        title={fellBackToListings ? 'Marketplace' : 'Listings'}
        action={
          isCut && (
            <Link to="/browse" search={{ q: query }}>
              See all →
            </Link>
          )
        }
      >
        {listings.map(({ id, title, price, thumbnail_url, set_code, card_number }) => (
          <Row
            key={id}
            link={{ to: '/listing/$id', params: { id } }}
            leading={
              <TilePicture src={thumbUrl(thumbnail_url, 96)} fallback={PackageIcon} className="size-12" />
            }
            title={title}
            detail={[set_code, card_number].filter(Boolean).join(' ')}
            trailing={<span className="price">{formatPrice(price)}</span>}
          />
        ))}
      </Group>
    </>
  )
}

/**
 * The children must be an array, as a map call returns it, because its length serves both as the
 * test for emptiness and as the number in the heading.
 */
type GroupProps = { title: string; action?: ReactNode; columns?: string; children: ReactNode[] }

function Group({ title, action, columns = 'grid-cols-1 sm:grid-cols-2', children }: GroupProps) {
  // Leaves out the heading too, so a search that matches only decks shows a single section.
  if (children.length === 0) return null
  // The number counts the items on the page, not all matches: a cut group of 12 listings says 12,
  // followed by the link to the rest. An action of false or undefined renders as nothing.
  return (
    <Section
      title={title}
      action={
        <>
          {children.length} {action}
        </>
      }
    >
      <ul className={`grid gap-2 ${columns}`}>{children}</ul>
    </Section>
  )
}

type RowProps = {
  link: { to: string; params?: Record<string, string> }
  leading?: ReactNode
  title: string | null
  /**
   * For listings, this joins the set code and the card number without the missing ones: OP09 and
   * null give OP09 with no trailing space, and two nulls give an empty string.
   */
  detail: string
  trailing: ReactNode
}

function Row({ link, leading, title, detail, trailing }: RowProps) {
  // The link is the panel's direct child, so the whole row can be clicked. The text column needs
  // its zero minimum width; without it, a long title would push the trailing part out instead of
  // being truncated.
  return (
    <li>
      <Panel asChild className="flex h-full items-center gap-3 px-3 py-2.5 hover:bg-raised">
        <Link {...link}>
          {leading}
          <span className="grid min-w-0 flex-1 grid-cols-1">
            <span className="truncate font-semibold text-md">{title}</span>
            <span className="truncate text-ink-faint text-xs">{detail}</span>
          </span>
          {trailing}
        </Link>
      </Panel>
    </li>
  )
}
