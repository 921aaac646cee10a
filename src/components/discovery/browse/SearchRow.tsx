/*
 * Lays out the search box next to the button that opens the filter sheet. The search text and the
 * seller text are controlled by the parent, while the number of active filters is derived from the
 * browse search.
 */
import { SlidersHorizontalIcon } from 'lucide-react'
import { CountBadge } from '@/components/ui/count-badge'
import { Dialog, DialogTrigger } from '@/components/ui/dialog'
import { IconButton } from '@/components/ui/icon-button'
import { SearchInput } from '@/components/ui/search-input'
import { countActiveFilters } from '@/lib/discovery/browse/browse-search'
import { useBrowseSearch } from '@/lib/discovery/browse/use-browse-search'
import { FilterSheet, type FilterSheetProps } from './FilterSheet'

/**
 * Includes the sheet's own props, so a prop added there is required here too and reaches the sheet
 * through the rest object.
 */
type SearchRowProps = FilterSheetProps & { text: string; onTextChange: (text: string) => void }

export function SearchRow({ text, onTextChange, ...sheet }: SearchRowProps) {
  // Feeds both the badge and the button's accessible name: 2 gives "Filters, 2 active", and 0
  // gives plain "Filters".
  const count = countActiveFilters(useBrowseSearch().search)
  return (
    <div className="mt-3 flex gap-2">
      <search className="min-w-0 flex-1">
        <SearchInput
          value={text}
          onValueChange={onTextChange}
          placeholder="Search Charizard, Luffy, Black Lotus…"
          aria-label="Search listings"
          maxLength={200}
        />
      </search>
      <Dialog>
        <DialogTrigger asChild>
          <IconButton
            variant="plain"
            label={count > 0 ? `Filters, ${count} active` : 'Filters'}
            className="size-12"
          >
            <SlidersHorizontalIcon />
            <CountBadge count={count} className="-top-1 -right-1" />
          </IconButton>
        </DialogTrigger>
        <FilterSheet {...sheet} />
      </Dialog>
    </div>
  )
}
