/*
 * Lets a member narrow the LF board by text and by filters, reporting each change to the parent
 * through onChange. The URL's search comes in as a prop and remains the truth, while drafts of
 * typed text live in local state until they are passed on. The search box waits for a submit,
 * except when it is cleared. The panel's choices and chips report at once, and its location and
 * budget go through useUrlText.
 */
import { SlidersHorizontalIcon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { ChoiceField } from '@/components/ui/choice-field'
import { CountBadge } from '@/components/ui/count-badge'
import { Field } from '@/components/ui/field'
import { IconButton } from '@/components/ui/icon-button'
import { Input } from '@/components/ui/input'
import { PesoField } from '@/components/ui/peso-field'
import { SearchInput } from '@/components/ui/search-input'
import { GAMES, LANGUAGES, LF_CATEGORIES, LF_STATUSES } from '@/data/marketplace'
import { readTypedAmount } from '@/lib/base/typed-amount'
import type { LfSearch } from '@/lib/community/lf/lf-search'
import { useUrlText } from '@/lib/discovery/browse/use-url-text'

type LFFiltersProps = { search: LfSearch; onChange: (changes: LfSearch) => void }

/**
 * The keys must be names in LfSearch, since the chips use them to read and write the search. With
 * as const they keep their literal types, so search[key] type-checks.
 */
const FLAGS = [
  { key: 'urgent', label: 'Urgent' },
  { key: 'cash', label: 'Cash Ready' },
  { key: 'bounty', label: 'Bounty Active' },
] as const

/** The search box, and the panel of filters that its button opens. */
export function LFFilters({ search, onChange }: LFFiltersProps) {
  // Text and section are taken out so that the badge counts the panel's filters alone. For { q:
  // 'a', section: 'found', game: 'b', urgent: true } the count is 2.
  const { q = '', section: _, ...filters } = search
  const count = Object.values(filters).filter(Boolean).length
  const [isOpen, setIsOpen] = useState(false)
  // `over` is the URL's search at the time when the user typed. When the URL's search changes, for example
  // with the Back button, the box shows the new one.
  const [typed, setTyped] = useState({ over: q, text: q })
  // Setting state during render makes React render again at once, before the old text is shown.
  // The condition prevents a loop, because over equals q afterwards. After a submit of 'b' over
  // 'a', q becomes 'b' and the box is reset to that same 'b'.
  if (typed.over !== q) setTyped({ over: q, text: q })

  // Stops the browser from sending the form and reloading the page. Empty text becomes undefined,
  // so q is cleared instead of being kept as an empty string.
  function submit(event: FormEvent) {
    event.preventDefault()
    onChange({ q: typed.text || undefined })
  }

  // Typing keeps over at the current q, so the reset during render doesn't wipe the draft.
  // Emptying the box lifts an active search straight away, with no submit. If q is already empty,
  // there is nothing to lift and no navigation.
  function type(text: string) {
    setTyped({ over: q, text })
    if (q && !text) onChange({ q: undefined })
  }

  return (
    <search className="grid grid-cols-1 gap-3">
      <form onSubmit={submit} className="flex gap-2">
        <SearchInput
          aria-label="Search LF posts"
          placeholder="Search LF posts…"
          maxLength={200}
          value={typed.text}
          onValueChange={type}
        />
        <IconButton
          label={count > 0 ? `Filters, ${count} active` : 'Filters'}
          variant="plain"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
          className="size-12"
        >
          <SlidersHorizontalIcon />
          <CountBadge count={count} className="-top-1 -right-1" />
        </IconButton>
      </form>
      {isOpen && <FilterPanel search={search} onChange={onChange} />}
    </search>
  )
}

/**
 * Because of ??, an amount of 0 stays '0', and only a missing amount becomes empty text.
 */
const toBudget = (text: string) => String(readTypedAmount(text) ?? '')

function FilterPanel({ search, onChange }: LFFiltersProps) {
  const [location, setLocation] = useUrlText(
    search.location ?? '',
    (text) => onChange({ location: text || undefined }),
    { delay: 0 },
  )
  // The search holds a number and the field holds text, so the value is converted in both
  // directions. Empty text has to be caught before Number, which would turn it into 0 and set a
  // budget instead of removing it.
  const [budget, setBudget] = useUrlText(
    String(search.budget ?? ''),
    (text) => onChange({ budget: text ? Number(text) : undefined }),
    { delay: 0, clean: toBudget },
  )
  // Builds the value and change handler for one choice field. An empty choice clears the key. The
  // absent argument is what the field shows while the key is unset: '' for most, but 'open' for
  // status.
  const choice = (key: 'game' | 'category' | 'language' | 'status', absent = '') => ({
    value: search[key] ?? absent,
    onChange: (value: string) => onChange({ [key]: value || undefined }),
  })

  // A flag chip switches between true and undefined, never false, so a flag that is off leaves the
  // search.
  return (
    <div className="grid grid-cols-2 gap-x-2.5 gap-y-3">
      <ChoiceField label="Game" placeholder="All games" choices={GAMES} {...choice('game')} />
      <ChoiceField
        label="Category"
        placeholder="All categories"
        choices={LF_CATEGORIES}
        {...choice('category')}
      />
      <ChoiceField label="Language" placeholder="All languages" choices={LANGUAGES} {...choice('language')} />
      <ChoiceField label="Status" choices={LF_STATUSES} {...choice('status', 'open')} />
      <Field label="Location">
        <Input
          placeholder="Location"
          maxLength={80}
          value={location}
          onChange={(event) => setLocation(event.target.value)}
        />
      </Field>
      <PesoField
        label="Max budget"
        placeholder="Max budget"
        value={budget}
        onChange={(event) => setBudget(event.target.value)}
      />
      <ChipRow wrap aria-label="Only posts that are" className="col-span-2">
        {FLAGS.map(({ key, label }) => (
          <Chip
            key={key}
            selected={search[key]}
            onClick={() => onChange({ [key]: search[key] ? undefined : true })}
          >
            {label}
          </Chip>
        ))}
      </ChipRow>
    </div>
  )
}
