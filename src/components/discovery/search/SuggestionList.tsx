/*
 * Turns a search result into the dropdown under the search box. Every kind of match is first
 * mapped to the same Suggestion shape, so that one Group component can render all of them as
 * tagged links. Picking a link calls onPick next to the navigation, and the last button calls
 * onSeeAll to open the full results. An empty result shows only a short message.
 */
import { Link } from '@tanstack/react-router'
import { Badge } from '@/components/ui/badge'
import { formatPrice } from '@/lib/base/format-price'
import { type EcosystemSearchResult, isEmptyResult } from '@/lib/discovery/search/ecosystem-search'
import { linkToCard, linkToDeck } from '@/lib/discovery/search/search-rules'

/**
 * The key has to be unique within its own group only, since each group renders a separate list.
 */
type Suggestion = {
  key: string
  title: string | null
  detail: string
  link: { to: string; params?: Record<string, string | undefined> }
}
type SuggestionListProps = { results: EcosystemSearchResult; onPick: () => void; onSeeAll: () => void }

/**
 * Limits the rows but not the count in the heading. The search bar asks for up to 5 entries per
 * group, so 5 found listings appear as 4 rows under the number 5, which hints that there are more.
 */
const SHOWN_LISTINGS = 4
const rowClass =
  'flex min-h-11 w-full items-center gap-2.5 px-3.5 text-start text-md -outline-offset-2 hover:bg-ink/6'

export function SuggestionList({ results, onPick, onSeeAll }: SuggestionListProps) {
  // There is no button in this case, but Enter still works, because the list is rendered inside
  // the search bar's form and the focus stays in the box while typing.
  if (isEmptyResult(results)) {
    return (
      <p role="status" className="px-3.5 py-3 text-ink-soft text-md">
        No ecosystem matches yet. Press Enter to search listings.
      </p>
    )
  }
  const { archetypes, cards, decks, listings, fellBackToListings, query } = results
  return (
    <nav aria-label="Suggestions">
      <Group
        title="Archetypes"
        tag="Archetype"
        onPick={onPick}
        rows={archetypes.map(({ key, label, deckCount }) => ({
          key,
          title: label,
          detail: `${deckCount} decks`,
          link: { to: '/meta' },
        }))}
      />
      <Group
        title="Cards"
        tag="Card"
        onPick={onPick}
        rows={cards.map((card) => ({
          key: card.code,
          title: card.name,
          detail: card.code,
          link: linkToCard(card),
        }))}
      />
      <Group
        title="Decks"
        tag="Deck"
        onPick={onPick}
        rows={decks.map(({ id, name, leader_label }) => ({
          key: id,
          title: name,
          detail: leader_label,
          link: linkToDeck(id),
        }))}
      />
      <Group
        title={fellBackToListings ? 'Marketplace' : 'Listings'}
        tag="Listing"
        count={listings.length}
        onPick={onPick}
        rows={listings.slice(0, SHOWN_LISTINGS).map(({ id, title, price }) => ({
          key: id,
          title,
          detail: formatPrice(price),
          link: { to: '/listing/$id', params: { id } },
        }))}
      />
      <button
        type="button"
        onClick={onSeeAll}
        className={`${rowClass} wrap-anywhere mt-1 border-line border-t font-semibold text-gold`}
      >
        See all results for “{query}” →
      </button>
    </nav>
  )
}

type GroupProps = { title: string; tag: string; rows: Suggestion[]; count?: number; onPick: () => void }

/**
 * The count falls back to the number of rows, which is right for groups that show all their
 * entries. Only the listings pass their own, because their rows are cut beforehand.
 */
function Group({ title, tag, rows, count = rows.length, onPick }: GroupProps) {
  if (rows.length === 0) return null
  // The click handler on each link is what closes the dropdown. Navigation alone wouldn't do so
  // where the search bar stays mounted across pages.
  return (
    <>
      <p className="flex justify-between px-3.5 pt-2 pb-0.5 font-semibold text-2xs text-ink-soft uppercase tracking-wide">
        {title} <span>{count}</span>
      </p>
      <ul aria-label={title}>
        {rows.map((row) => (
          <li key={row.key}>
            <Link {...row.link} onClick={onPick} className={rowClass}>
              <Badge className="shrink-0">{tag}</Badge>
              <span className="min-w-0 flex-1 truncate">{row.title}</span>
              <span className="max-w-1/3 shrink-0 truncate text-ink-soft text-xs">{row.detail}</span>
            </Link>
          </li>
        ))}
      </ul>
    </>
  )
}
