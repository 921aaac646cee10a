/*
 * Two dialogs that change how a set is listed, one for its filters and one for its sort order.
 * Neither keeps a choice of its own: what is ticked or pressed comes from the props, and a click
 * only reports a change through `onChange`, so it shows once the parent passes new props. The
 * filter sheet stays open for more choices, while a choice in the sort sheet also closes it.
 */
import { ArrowDownWideNarrowIcon, CheckIcon, SlidersHorizontalIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Checkbox } from '@/components/ui/checkbox'
import { CountBadge } from '@/components/ui/count-badge'
import {
  Dialog,
  DialogBody,
  DialogClose,
  DialogContent,
  DialogFooter,
  DialogTrigger,
} from '@/components/ui/dialog'
import { RadioCards } from '@/components/ui/radio-cards'
import {
  type ArrangedSet,
  type FilterGroup,
  toggleValue,
  type UrlSearch,
} from '@/lib/catalogue/card-database/arrange-set'

/**
 * Receives just the parameters to change, not the whole search: the filter sheet sends the key of
 * one group, the sort sheet sends `sort`.
 */
type OnChange = (changes: UrlSearch) => void

/**
 * The sheet knows nothing about the rows. It draws whatever groups it is given, in their order,
 * and each group's `key` is also the name under which its value is reported.
 */
type FilterSheetProps = {
  title: string
  closeLabel: string
  groups: readonly FilterGroup[]
  /**
   * Drives both the visible badge and the text for screen readers. The badge gets a maximum of 99,
   * but the spoken text has the exact number, and at 0 the spoken text is left out.
   */
  count: number
  onChange: OnChange
  /**
   * Separate from `onChange`, because the sheet doesn't know which parameters a reset covers. It
   * doesn't close the sheet.
   */
  onReset: () => void
}

/** A sheet with the filters of a set. Each filter takes effect immediately, not when the sheet closes. */
export function FilterSheet({ title, closeLabel, groups, count, onChange, onReset }: FilterSheetProps) {
  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button>
          <SlidersHorizontalIcon aria-hidden />
          Filter
          {count > 0 && <span className="sr-only">, {count} active</span>}
          <CountBadge count={count} max={99} className="-top-1 -right-1" />
        </Button>
      </DialogTrigger>
      <DialogContent title={title}>
        <DialogBody className="grid">
          {groups.map((group) => (
            <fieldset key={group.key}>
              <legend className="mb-1.5 font-semibold text-sm">{group.title}</legend>
              <FilterOptions group={group} onChange={(value) => onChange({ [group.key]: value })} />
            </fieldset>
          ))}
        </DialogBody>
        <DialogFooter>
          <Button onClick={onReset}>Reset</Button>
          <DialogClose asChild>
            <Button variant="main">{closeLabel}</Button>
          </DialogClose>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

/**
 * Chooses the control for a group: a line of text if it has no options, radios if one value
 * applies at a time, otherwise checkboxes.
 */
function FilterOptions({
  group,
  onChange,
}: {
  group: FilterGroup
  /**
   * Gets the group's new value in the form in which it is stored, with `undefined` for the default
   * of a single choice.
   */
  onChange: (stored: string | undefined) => void
}) {
  const { title, options, chosen, isSingle, none } = group
  if (options.length === 0) return <p className="text-ink-soft text-sm">{none}</p>
  // The first option is the default and is stored as `undefined`. With the values `a`, `b` and
  // `c`, choosing `b` reports `b`, and going back to `a` reports `undefined`. So the order of the
  // options has a meaning, and moving another one to the front changes the default. `chosen` must
  // hold a value here even when the default applies, since its first entry is the selected radio.
  if (isSingle) {
    return (
      <RadioCards
        aria-label={title}
        options={options}
        value={chosen[0]!}
        onValueChange={(value) => onChange(value === options[0]!.value ? undefined : value)}
        className="gap-1.5 *:min-h-11 *:py-2"
      />
    )
  }
  // Several values can apply at once, so each box reports the new value of the whole group, worked
  // out from `chosen`, and not just its own state.
  return (
    <div className="grid grid-cols-2 gap-x-3">
      {options.map(({ value, label }) => (
        <Checkbox
          key={value}
          label={label}
          checked={chosen.includes(value)}
          onChange={() => onChange(toggleValue(chosen, value))}
        />
      ))}
    </div>
  )
}

/**
 * The sorts are used without looking at a row, so `unknown` can stand for the row type and the
 * sheet needs no type parameter.
 */
type SortSheetProps = { title: string; sorts: ArrangedSet<unknown>['sorts']; onChange: OnChange }

/**
 * A sheet that selects the sort order. The options are buttons, not radios, since a choice closes the sheet:
 * with radios, the first arrow key would do so.
 */
export function SortSheet({ title, sorts, onChange }: SortSheetProps) {
  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button>
          <ArrowDownWideNarrowIcon aria-hidden />
          Sort
        </Button>
      </DialogTrigger>
      <DialogContent title={title}>
        <DialogBody className="gap-0">
          {sorts.map(({ label, stored, isChosen }) => (
            <DialogClose
              key={label}
              aria-pressed={isChosen}
              onClick={() => onChange({ sort: stored })}
              className="flex min-h-11.5 shrink-0 items-center justify-between gap-3 rounded-sm px-3 text-start hover:bg-ink/6 aria-pressed:bg-gold/12 aria-pressed:font-semibold aria-pressed:text-gold-light"
            >
              {label}
              {isChosen && <CheckIcon aria-hidden className="size-5 shrink-0" />}
            </DialogClose>
          ))}
        </DialogBody>
      </DialogContent>
    </Dialog>
  )
}
