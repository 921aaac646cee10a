/*
 * Shows the cards of a shared portfolio as a list that visitors can search, filter by game and
 * sort. The filters live in one state object in `SharedItems`; the controls send partial changes
 * to it, and the visible list is worked out again from the items on each render. Each remaining
 * item becomes a card with its set, badges and estimated price. The controls appear just for long
 * lists or lists with several games, so a short list of one game keeps the starting order.
 */
import { ArrowUpDownIcon, TriangleAlertIcon } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { GrowingList } from '@/components/ui/growing-list'
import { Panel } from '@/components/ui/panel'
import { SearchInput } from '@/components/ui/search-input'
import { Select } from '@/components/ui/select'
import { php } from '@/lib/collector/portfolio/figures'
import { labelGame } from '@/lib/collector/portfolio/holding-terms'
import { arrangeItems, ITEM_ORDERS, type ItemFilters } from '@/lib/collector/portfolio/share/arrange-items'
import type { ShareItem } from '@/lib/collector/portfolio/share/snapshot'
import { BadgeRow, CardGrid, Thumbnail } from '../CardSummary'

/** Lists with up to this many cards have no search box. */
const SHORT_LIST = 15

/**
 * `games` supplies both the chips and their React keys, so it must hold no duplicates and no game
 * called "all", which is the value of the chip that lifts the filter.
 */
export function SharedItems({ items, games }: { items: ShareItem[]; games: string[] }) {
  const [filters, setFilters] = useState<ItemFilters>({ search: '', game: 'all', sort: 'value' })
  // Spreads the filters of the current render, so an event that changes two of them must do it in
  // one call: a second call would overwrite the first.
  const change = (changes: Partial<ItemFilters>) => setFilters({ ...filters, ...changes })
  // With 15 items there is no search box, with 16 there is.
  const hasSearch = items.length > SHORT_LIST
  const hasGames = games.length > 1
  // Derived, not stored, so the list can't fall out of step with the items or the filters.
  const shown = arrangeItems(items, filters)
  return (
    <>
      {(hasSearch || hasGames) && (
        <Panel className="grid grid-cols-1 gap-3">
          {hasSearch && (
            <SearchInput
              aria-label="Search this portfolio"
              placeholder="Search this portfolio…"
              value={filters.search}
              onValueChange={(search) => change({ search })}
            />
          )}
          {hasGames && (
            <ChipRow wrap aria-label="Game">
              {['all', ...games].map((game) => (
                <Chip key={game} selected={game === filters.game} onClick={() => change({ game })}>
                  {game === 'all' ? 'All' : labelGame(game)}
                </Chip>
              ))}
            </ChipRow>
          )}
          <SortControl sort={filters.sort} onChange={(sort) => change({ sort })} />
        </Panel>
      )}
      {shown.length === 0 ? (
        <p role="status" className="py-8 text-center text-ink-soft">
          No items match your filters.
        </p>
      ) : (
        <GrowingList name="shared" items={shown}>
          {(rows) => (
            <CardGrid aria-label="Cards">
              {rows.map((item) => (
                <ItemCard key={item.id} item={item} />
              ))}
            </CardGrid>
          )}
        </GrowingList>
      )}
    </>
  )
}

type Sort = ItemFilters['sort']

/**
 * Whether the select is open is local, but the chosen order belongs to the parent, so hiding the
 * select keeps the order. The options come from the keys of `ITEM_ORDERS`, and the cast to `Sort`
 * relies on those keys being valid sort values.
 */
function SortControl({ sort, onChange }: { sort: Sort; onChange: (sort: Sort) => void }) {
  const [isShown, setIsShown] = useState(false)
  return (
    <div className="flex items-center gap-3">
      <Button size="sm" aria-expanded={isShown} onClick={() => setIsShown(!isShown)}>
        <ArrowUpDownIcon aria-hidden />
        {isShown ? 'Hide sort' : 'Sort'}
      </Button>
      {isShown && (
        <Select
          aria-label="Sort by"
          className="flex-1"
          value={sort}
          onChange={(event) => onChange(event.target.value as Sort)}
        >
          {Object.entries(ITEM_ORDERS).map(([value, { label }]) => (
            <option key={value} value={value}>
              {label}
            </option>
          ))}
        </Select>
      )}
    </div>
  )
}

/**
 * Returns the set and the number, such as "base1-4". The numbers of Gundam and One Piece cards start with
 * their set.
 */
function nameInSet({ setCode, cardNumber }: ShareItem) {
  // Without a number the set stands alone; without a set the result is empty even if there is a
  // number, and `ItemCard` then leaves it out of the line.
  if (!setCode || !cardNumber) return setCode
  // The hyphen is part of the test, so that set "1" with number "12" gives "1-12" instead of
  // passing for a number that already has its set. "OP01" with "OP01-016" stays "OP01-016".
  return cardNumber.startsWith(`${setCode}-`) ? cardNumber : `${setCode}-${cardNumber}`
}

/**
 * Empty parts are filtered out before joining, so a card without a set or rarity shows no stray
 * separators.
 */
function ItemCard({ item }: { item: ShareItem }) {
  return (
    <Panel asChild className="flex gap-3">
      <li>
        <Thumbnail src={item.imageUrl} alt={item.cardName} className="aspect-2/3 w-18" />
        <div className="wrap-anywhere grid min-w-0 flex-1 content-start gap-1">
          <h2 className="line-clamp-2 font-sans text-base">{item.cardName}</h2>
          <p className="text-ink-soft text-xs">
            {[nameInSet(item), item.rarity, labelGame(item.game)].filter(Boolean).join(' · ')}
          </p>
          <BadgeRow>
            <Badge>×{item.quantity}</Badge>
            {item.condition && <Badge>{item.condition}</Badge>}
            {item.language && <Badge>{item.language}</Badge>}
            {item.slabLabel && <Badge tone="gold">{item.slabLabel}</Badge>}
          </BadgeRow>
          <ItemPrice item={item} />
        </div>
      </li>
    </Panel>
  )
}

function ItemPrice({ item }: { item: ShareItem }) {
  // Compares with null, not for falsiness: a total of 0 is still shown as a price.
  if (item.totalReferencePhp === null) {
    return (
      <Badge tone="warn" className="mt-1 justify-self-start">
        <TriangleAlertIcon aria-hidden />
        Unpriced
      </Badge>
    )
  }
  // Both amounts are read from the item and not multiplied here. The price of a single card is
  // added from a quantity of 2 up.
  return (
    <p className="text-ink-soft text-xs">
      <span className="price text-ink text-lg">{php(item.totalReferencePhp)}</span>
      {item.quantity > 1 && ` · ${php(item.referencePricePhp)} ea`}
      <span className="block text-2xs text-ink-faint">Estimated Reference</span>
    </p>
  )
}
