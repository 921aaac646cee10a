/*
 * Shows the sort menu and two quick filters as a row of chips. All of them read the browse search
 * and write single keys back to it. The verified and meetup chips use the same keys as the filter
 * sheet, so both places show the same state.
 */
import { ArrowDownWideNarrowIcon, BadgeCheckIcon, ChevronDownIcon, HandshakeIcon } from 'lucide-react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { useEarlyInput } from '@/components/ui/use-early-input'
import { type BrowseSort, SORTS } from '@/lib/discovery/browse/browse-search'
import { useBrowseSearch } from '@/lib/discovery/browse/use-browse-search'
import { labelOf } from '@/lib/listings/labels'

export function SortRow() {
  // Without a sort in the search, the menu shows 'newest', but nothing is written until the user
  // picks an option. The chips switch between true and undefined, so a filter that is off isn't
  // stored as false.
  const { search, change } = useBrowseSearch()
  return (
    <ChipRow aria-label="Sort and quick filters" className="mt-1.5">
      <SortMenu value={search.sort ?? 'newest'} onChange={(sort) => change({ sort })} />
      <Chip
        selected={search.verified}
        onClick={() => change({ verified: search.verified ? undefined : true })}
      >
        <BadgeCheckIcon aria-hidden />
        Verified
      </Chip>
      <Chip selected={search.meetup} onClick={() => change({ meetup: search.meetup ? undefined : true })}>
        <HandshakeIcon aria-hidden />
        Meetup
      </Chip>
    </ChipRow>
  )
}

/** A select that looks like the chips next to it: the native control is invisible, on top of a chip. */
function SortMenu({ value, onChange }: { value: BrowseSort; onChange: (sort: BrowseSort) => void }) {
  // The select is positioned against this `relative` wrapper and takes the clicks and the focus.
  // Since it is transparent, its own focus ring can't be seen, so the wrapper draws one. The
  // visible chip is hidden from screen readers, which would otherwise get the sort label twice.
  return (
    <div className="relative shrink-0 rounded-full has-focus-visible:outline-2 has-focus-visible:outline-gold has-focus-visible:outline-offset-2">
      <Chip asChild>
        <span aria-hidden>
          <ArrowDownWideNarrowIcon />
          {labelOf(SORTS, value)}
          <ChevronDownIcon />
        </span>
      </Chip>
      <select
        ref={useEarlyInput<HTMLSelectElement>()}
        aria-label="Sort by"
        value={value}
        onChange={(event) => onChange(event.target.value as BrowseSort)}
        className="absolute inset-x-0 -inset-y-1.25 cursor-pointer opacity-0"
      >
        {SORTS.map((sort) => (
          <option key={sort.value} value={sort.value}>
            {sort.label}
          </option>
        ))}
      </select>
    </div>
  )
}
