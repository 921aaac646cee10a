/*
 * Turns the filters in the URL into removable chips and adds a button to clear them all. The
 * search is both the source and the target: removing a chip sets its field to undefined through
 * change, and the chips follow from the new search.
 */
import { useRef } from 'react'
import { Button } from '@/components/ui/button'
import { RemovableChip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { LANGUAGES } from '@/data/marketplace'
import { formatPrice } from '@/lib/base/format-price'
import { type BrowseSearch, countActiveFilters } from '@/lib/discovery/browse/browse-search'
import { useBrowseSearch } from '@/lib/discovery/browse/use-browse-search'
import { labelOf } from '@/lib/listings/labels'

/** The active filters, as chips that remove them. "Verified" and "meetup" have their own chips above. */
export function ActiveFilters({ onClearAll }: { onClearAll: () => void }) {
  const { search, change } = useBrowseSearch()
  // Points to the wrapper, which stays mounted when the last chip goes and so can still take the
  // focus.
  const place = useRef<HTMLDivElement>(null)
  // The clicked button disappears. Without this, keyboard focus would jump back to the top of the page.
  const keepFocus = () => place.current?.focus({ preventScroll: true })

  // The keys must be the field names of the search, because a removed chip clears the field named
  // by its key. Their order is the order of the chips. Prices are compared with undefined, so a
  // minimum of 0 still gets its text.
  const texts: Partial<Record<keyof BrowseSearch, string | undefined>> = {
    seller: search.seller && `Seller: ${search.seller}`,
    category: search.category,
    game: search.game,
    condition: search.condition,
    language: search.language && labelOf(LANGUAGES, search.language),
    loc: search.loc,
    min: search.min === undefined ? undefined : `Min ${formatPrice(search.min)}`,
    max: search.max === undefined ? undefined : `Max ${formatPrice(search.max)}`,
  }
  return (
    <div ref={place} tabIndex={-1} onClickCapture={keepFocus} className="outline-none">
      {countActiveFilters(search) > 0 && (
        <ChipRow aria-label="Active filters" className="items-center">
          {Object.entries(texts).map(
            ([filter, text]) =>
              text && (
                <RemovableChip key={filter} onRemove={() => change({ [filter]: undefined })}>
                  {text}
                </RemovableChip>
              ),
          )}
          <Button variant="quiet" size="sm" onClick={onClearAll}>
            Clear all
          </Button>
        </ChipRow>
      )}
    </div>
  )
}
