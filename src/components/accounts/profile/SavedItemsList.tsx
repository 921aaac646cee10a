/*
 * Shows one of four saved lists at a time, with a chip for each that also displays its count.
 * `describeList` turns every query into the same shape of label, count and finished view, so the
 * component only has to draw the chips and pick the chosen view.
 */
import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import { type ComponentType, type ReactNode, useState } from 'react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { EmptyLine } from '@/components/ui/empty-line'
import { GrowingList } from '@/components/ui/growing-list'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { savedAuctionsQuery } from '@/lib/community/auctions/auction-list-queries'
import { savedLfPostsQuery } from '@/lib/community/lf/lf-list-queries'
import { savedCardsQuery } from '@/lib/discovery/watches/saved-cards'
import { savedListingsQuery } from '@/lib/discovery/wishlist/wishlist-queries'
import { SavedAuctionRow, SavedCardRow, SavedLfRow, SavedListingRow } from './SavedRows'

/** Everything that a member saved or watches. It is read-only: items are removed on their own pages. */
export function SavedItemsList({ userId }: { userId: string }) {
  // All four queries run at once, whichever chip is chosen, because each chip needs its count. As
  // hooks, they must stay unconditional and in a fixed order.
  const lists = [
    describeList('Listings', useQuery(savedListingsQuery(userId)), SavedListingRow, 'No saved listings yet.'),
    describeList('Auctions', useQuery(savedAuctionsQuery(userId)), SavedAuctionRow, 'No saved auctions yet.'),
    describeList('LF', useQuery(savedLfPostsQuery(userId)), SavedLfRow, 'No saved LF posts yet.'),
    describeList('Cards', useQuery(savedCardsQuery(userId)), SavedCardRow, 'No watched cards yet.'),
  ]
  // Holds a label, which is also the chip's key and the way to find the view. Labels must
  // therefore be unique, and this start value must match one of them exactly.
  const [chosen, setChosen] = useState('Listings')
  return (
    <div className="grid grid-cols-1 gap-2">
      <ChipRow aria-label="Saved items">
        {lists.map(({ label, count }) => (
          <Chip key={label} selected={label === chosen} onClick={() => setChosen(label)}>
            {label} · {count}
          </Chip>
        ))}
      </ChipRow>
      {lists.find(({ label }) => label === chosen)?.view}
    </div>
  )
}

/**
 * The type parameter ties the query to its row: a `Row` for another kind of item doesn't compile.
 */
function describeList<Item extends { id: string }>(
  label: string,
  { data: items, isPending, refetch }: UseQueryResult<Item[]>,
  Row: ComponentType<{ item: Item }>,
  emptyText: string,
) {
  // Called as a plain function, not rendered as a component. A component defined in here would be
  // a new type on each render, and the list would lose its state.
  function draw(): ReactNode {
    if (isPending) return <Skeleton className="h-26 rounded-md" />
    // Nothing is pending any more, so missing items mean that loading failed. If only a later
    // refetch fails, the old items are still there and stay visible.
    if (!items) return <QueryError compact onRetry={refetch} />
    if (items.length === 0) return <EmptyLine>{emptyText}</EmptyLine>
    return (
      <GrowingList name="saved" items={items}>
        {(shown) => (
          <ul className="grid grid-cols-1 gap-2.5">
            {shown.map((item) => (
              <Row key={item.id} item={item} />
            ))}
          </ul>
        )}
      </GrowingList>
    )
  }
  // The count is 0 while loading and after a failure, too; with three items the chip reads
  // "Listings · 3".
  return { label, count: items?.length ?? 0, view: draw() }
}
