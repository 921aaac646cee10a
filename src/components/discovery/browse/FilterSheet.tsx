/*
 * Builds the contents of the filter dialog. Most controls read their value from the browse search
 * and write back through `change`, passing only their own key, with undefined meaning that the
 * filter is off. The seller text is the exception: the parent holds it and passes it in with its
 * handler. The local chip and price components turn clicks and typed text into such values, so the
 * sheet has no draft that must be applied on closing.
 */
import { BadgeCheckIcon, HandshakeIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { DialogBody, DialogClose, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Select } from '@/components/ui/select'
import { CATEGORIES, CONDITIONS, GAMES, PH_LOCATIONS } from '@/data/marketplace'
import { readTypedAmount } from '@/lib/base/typed-amount'
import { useBrowseSearch } from '@/lib/discovery/browse/use-browse-search'
import { useUrlText } from '@/lib/discovery/browse/use-url-text'
import { LANGUAGE_CHOICES } from '@/lib/listings/labels'

export type FilterSheetProps = {
  /**
   * The parent owns this text. The input is controlled, so what is typed appears only once the
   * parent passes the new text back.
   */
  seller: string
  /**
   * Gets the raw text of the input on each change, not trimmed; the input limits it to 60
   * characters.
   */
  onSellerChange: (text: string) => void
  /**
   * The sheet resets nothing itself, so the parent has to clear the seller text as well as the
   * search. The button isn't wrapped in DialogClose, unlike "Show results".
   */
  onClearAll: () => void
}

/** A sheet with all filters. Each takes effect immediately, not when the sheet closes. */
export function FilterSheet({ seller, onSellerChange, onClearAll }: FilterSheetProps) {
  // The toggles and the location select send undefined rather than false or an empty string when
  // switched off. For example, a click on "Verified sellers" sends true, and the next click sends
  // undefined.
  const { search, change } = useBrowseSearch()
  return (
    <DialogContent title="Filters">
      <DialogBody role="search">
        <Field label="Seller">
          <Input
            value={seller}
            onChange={(event) => onSellerChange(event.target.value)}
            placeholder="Search by username or display name"
            autoComplete="off"
            maxLength={60}
          />
        </Field>
        <FilterChips
          label="Category"
          options={CATEGORIES}
          value={search.category}
          onChange={(category) => change({ category })}
        />
        <FilterChips label="Game" options={GAMES} value={search.game} onChange={(game) => change({ game })} />
        <FilterChips
          label="Condition"
          options={CONDITIONS}
          value={search.condition}
          onChange={(condition) => change({ condition })}
        />
        <FilterChips
          label="Language"
          options={LANGUAGE_CHOICES}
          value={search.language}
          onChange={(language) => change({ language })}
        />
        <div className="grid grid-cols-2 gap-3">
          <PriceField label="Min price" value={search.min} onChange={(min) => change({ min })} />
          <PriceField label="Max price" value={search.max} onChange={(max) => change({ max })} />
        </div>
        <Field label="Location">
          <Select
            value={search.loc ?? ''}
            onChange={(event) => change({ loc: event.target.value || undefined })}
          >
            <option value="">Any location</option>
            {PH_LOCATIONS.map(({ value, label }) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
          </Select>
        </Field>
        <Field label="Seller & meetup">
          <ChipRow wrap>
            <Chip
              selected={search.verified}
              onClick={() => change({ verified: search.verified ? undefined : true })}
            >
              <BadgeCheckIcon aria-hidden />
              Verified sellers
            </Chip>
            <Chip
              selected={search.meetup}
              onClick={() => change({ meetup: search.meetup ? undefined : true })}
            >
              <HandshakeIcon aria-hidden />
              Meetup available
            </Chip>
          </ChipRow>
        </Field>
      </DialogBody>
      <DialogFooter>
        <Button onClick={onClearAll}>Clear all</Button>
        <DialogClose asChild>
          <Button variant="main">Show results</Button>
        </DialogClose>
      </DialogFooter>
    </DialogContent>
  )
}

/**
 * Shared by the category, game, condition and language filters, which differ only in their options
 * and search key.
 */
type FilterChipsProps = {
  label: ReactNode
  options: readonly { value: string; label: string }[]
  /**
   * Undefined if nothing is chosen. A value that matches none of the options also leaves all chips
   * unselected.
   */
  value: string | undefined
  onChange: (value: string | undefined) => void
}

/** Chips to choose one of a few options. Clicking the chosen one clears it. */
function FilterChips({ label, options, value, onChange }: FilterChipsProps) {
  return (
    <Field label={label}>
      <ChipRow wrap>
        {options.map((option) => {
          // At most one choice is held, so a click on another chip replaces it. With the value
          // 'slabs', clicking the 'sealed' chip sends 'sealed', while clicking the 'slabs' chip
          // sends undefined.
          const isSelected = option.value === value
          return (
            <Chip
              key={option.value}
              selected={isSelected}
              onClick={() => onChange(isSelected ? undefined : option.value)}
            >
              {option.label}
            </Chip>
          )
        })}
      </ChipRow>
    </Field>
  )
}

type PriceFieldProps = {
  label: string
  /**
   * Undefined means no bound. Zero is a real bound and is kept apart from it.
   */
  value: number | undefined
  onChange: (value: number | undefined) => void
}

/**
 * The input edits text, while the search holds a number, so this converts in both directions: a
 * value of 1500 is given to `useUrlText` as '1500', and undefined as an empty string.
 */
function PriceField({ label, value, onChange }: PriceFieldProps) {
  // The truth test is on a string, so an empty amount becomes undefined but '0' becomes the number
  // 0. `toBound` keeps a zero too, because `??` replaces only null and undefined. Testing the
  // number instead would drop a bound of zero.
  const [text, setText] = useUrlText(
    value?.toString() ?? '',
    (amount) => onChange(amount ? Number(amount) : undefined),
    { delay: 0, clean: toBound },
  )
  return (
    <Field label={label}>
      <Input
        leading="₱"
        inputMode="decimal"
        autoComplete="off"
        maxLength={20}
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
    </Field>
  )
}

/** Returns a typed amount in the URL's format, or an empty string if it isn't valid. */
const toBound = (text: string) => String(readTypedAmount(text) ?? '')
