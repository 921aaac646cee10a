/*
 * Shows the filter fields for the card search. The chosen values live in the search object, and
 * each change replaces the whole filters object there; only the folding of the fields on small
 * screens is local state. The set and rarity choices are taken from the loaded library, the other
 * lists are fixed.
 */
import { ChevronDownIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { cn } from '@/lib/base/cn'
import {
  type CardFilters,
  COUNTER_OPTIONS,
  distinctValues,
  TYPE_OPTIONS,
} from '@/lib/decks/builder/card-library'
import type { CardSearch } from '@/lib/decks/builder/use-card-search'
import { CARD_COLORS } from '@/lib/decks/deck'
import { FilterSelect } from '../FilterSelect'

export function LibraryFilters({ search: { library, filters, setFilters } }: { search: CardSearch }) {
  // Matters only below the sm breakpoint. On wider screens the toggle is hidden and the fields
  // stay visible, even when this is false. Folding doesn't reset a filter.
  const [isOpen, setOpen] = useState(false)
  // Produces the value and onChange props for one select, so that name ties both to the same
  // filter.
  const bind = (name: keyof CardFilters) => ({
    value: filters[name],
    // The spread keeps the other filters: changing type leaves color as it was. Cost has its own
    // handler because it also strips non-digits, so typing "1a0" stores "10" and "-3" stores "3".
    onChange: (value: string) => setFilters({ ...filters, [name]: value }),
  })
  return (
    <>
      <Button
        size="sm"
        className="self-start sm:hidden"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        Filters <ChevronDownIcon aria-hidden className={cn(isOpen && 'rotate-180')} />
      </Button>
      <div className={cn('grid grid-cols-2 gap-2 sm:grid-cols-3', !isOpen && 'max-sm:hidden')}>
        <FilterSelect label="Color" placeholder="All colors" options={CARD_COLORS} {...bind('color')} />
        <FilterSelect label="Type" placeholder="All types" options={TYPE_OPTIONS} {...bind('type')} />
        <Input
          aria-label="Cost"
          placeholder="Cost"
          inputMode="numeric"
          value={filters.cost}
          onChange={(event) => setFilters({ ...filters, cost: event.target.value.replace(/\D/g, '') })}
        />
        <FilterSelect label="Counter" placeholder="Counter" options={COUNTER_OPTIONS} {...bind('counter')} />
        <FilterSelect
          label="Set"
          placeholder="All sets"
          options={distinctValues(library, 'set')}
          {...bind('set')}
        />
        <FilterSelect
          label="Rarity"
          placeholder="All rarities"
          options={distinctValues(library, 'rarity')}
          {...bind('rarity')}
        />
      </div>
    </>
  )
}
