/*
 * Turns the loaded rows of a set and the current URL parameters into one arranged set, and draws
 * from it the search box, the sheets, the chips and the cards. Control runs in a circle: each
 * input sends a change to the URL, the new address makes `arrangeSet` run again, and the page
 * redraws from its result. The result area picks one state in a fixed order: skeleton, error, no
 * cards, then a grid that is drawn whole or in slices.
 */
import { SearchXIcon } from 'lucide-react'
import { type ReactNode, useMemo, useRef } from 'react'
import { CardGridSkeleton } from '@/components/catalogue/cards/CardGridSkeleton'
import { Button } from '@/components/ui/button'
import { RemovableChip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { EmptyState } from '@/components/ui/empty-state'
import { LoadMore } from '@/components/ui/load-more'
import { QueryError } from '@/components/ui/query-error'
import { SearchInput } from '@/components/ui/search-input'
import {
  type ActiveChip,
  type ArrangedSet,
  arrangeSet,
  resetChange,
  type UrlSearch,
  without,
} from '@/lib/catalogue/card-database/arrange-set'
import type { SetDefinition } from '@/lib/catalogue/card-database/set-definition'
import { useSlices } from '@/lib/catalogue/card-database/use-slices'
import { useUrlSearch, useUrlTextBox } from '@/lib/catalogue/card-database/use-url-search'
import { ListEnd } from './HubList'
import { FilterSheet, SortSheet } from './SetSheets'
import { TileGrid } from './TileGrid'

/**
 * The props are passed on whole to `Results`, so `error`, `onRetry` and `drawTile` are first used
 * there.
 */
type SetCardsProps<Row> = {
  setId: string
  definition: SetDefinition<Row>
  /** `undefined` until they have loaded. */
  rows: readonly Row[] | undefined
  /**
   * Only matters while `rows` is `undefined`. Once there are rows, they stay on screen even if a
   * later load fails.
   */
  error: Error | null
  onRetry: () => unknown
  drawTile: (row: Row) => ReactNode
  /** Shown before the chips of the filters. */
  firstChip?: ActiveChip
  /**
   * Called in each render, also before the rows have loaded, when the set is arranged from an
   * empty list. Its counts can then be zero without the set being empty.
   */
  above?: (set: ArrangedSet<Row>) => ReactNode
  /**
   * Unlike `above`, called only once `rows` exists, so it can rely on the set being the loaded
   * one.
   */
  below?: (set: ArrangedSet<Row>) => ReactNode
  /** Shown in place of the cards. */
  instead?: ReactNode
}

/** The cards of one set. Their search, filters and sort are saved in the URL. */
export function SetCards<Row>(props: SetCardsProps<Row>) {
  const { definition, rows, firstChip, above, below, instead } = props
  const { search, texts } = definition
  const { address, change } = useUrlSearch()
  const { box } = useUrlTextBox('q', search)
  // Missing rows count as an empty list, so the search box and the sheets can be drawn during
  // loading. The memo compares by identity: a caller that builds `rows` or `definition` anew in
  // each render would have the whole set arranged again each time.
  const set = useMemo(() => arrangeSet(rows ?? [], address, definition), [rows, address, definition])

  return (
    <>
      <search className="mt-4 mb-2 grid grid-cols-2 gap-2.5 sm:grid-cols-[1fr_auto_auto]">
        <SearchInput
          {...box}
          aria-label="Search this set"
          placeholder={search.placeholder}
          className="max-sm:col-span-2"
        />
        <FilterSheet
          title={texts.filterTitle}
          closeLabel={texts.closeFilters}
          groups={set.groups}
          count={set.filterCount}
          onChange={change}
          onReset={() => change(resetChange(definition, address))}
        />
        <SortSheet title={texts.sortTitle} sorts={set.sorts} onChange={change} />
      </search>
      {texts.clearChips && (
        <ActiveChips
          chips={firstChip ? [firstChip, ...set.chips] : set.chips}
          clearLabel={texts.clearChips}
          onChange={change}
        />
      )}
      {above?.(set)}
      <div className="mt-3">{instead ?? <Results {...props} set={set} onChange={change} />}</div>
      {rows && below?.(set)}
    </>
  )
}

type OnChange = (changes: UrlSearch) => void

/**
 * Builds a single change that covers the key of each given chip, so that clearing them is one step
 * and not one per chip. `ActiveChips` passes the caller's first chip too, while `NoCards` passes
 * only those of the arranged set, so its button leaves the first chip alone.
 */
const withoutChips = (chips: readonly ActiveChip[]) => without(chips.map(({ key }) => key))

function ActiveChips({
  chips,
  clearLabel,
  onChange,
}: {
  chips: ActiveChip[]
  clearLabel: string
  onChange: OnChange
}) {
  // The wrapper is rendered even without chips, so that it can hold the focus after the last one
  // is removed. Its `tabIndex` of -1 lets a script focus it without making it a tab stop. The
  // handler listens in the capture phase, so the focus moves before the button's own handler
  // removes the chip.
  const place = useRef<HTMLDivElement>(null)
  // The clicked button disappears. Without this, keyboard focus would jump back to the top of the page.
  const keepFocus = () => place.current?.focus({ preventScroll: true })
  return (
    <div ref={place} tabIndex={-1} onClickCapture={keepFocus} className="outline-none">
      {chips.length > 0 && (
        <ChipRow aria-label="Active filters" className="items-center">
          {chips.map(({ key, label, rest }) => (
            <RemovableChip key={`${key} ${label} ${rest}`} onRemove={() => onChange({ [key]: rest })}>
              {label}
            </RemovableChip>
          ))}
          {chips.length > 1 && (
            <Button variant="quiet" size="sm" onClick={() => onChange(withoutChips(chips))}>
              {clearLabel}
            </Button>
          )}
        </ChipRow>
      )}
    </div>
  )
}

type ResultsProps<Row> = SetCardsProps<Row> & { set: ArrangedSet<Row>; onChange: OnChange }

function Results<Row>(props: ResultsProps<Row>) {
  const { definition, rows, error, onRetry, set, drawTile } = props
  // The order of these checks matters. No rows and no error means loading, no rows with an error
  // means failure, and from there on `rows` is known to exist, so an empty `set.shown` really
  // means that nothing matches.
  if (!rows && !error) return <CardGridSkeleton label="Loading cards…" />
  if (!rows)
    return (
      <QueryError
        message={definition.texts.failed}
        detail={error?.message || 'Unknown error'}
        onRetry={onRetry}
      />
    )
  if (set.shown.length === 0) return <NoCards {...props} />
  if (definition.isDrawnInSlices) return <GrowingGrid {...props} />
  return (
    <TileGrid rows={set.shown} keyOf={definition.keyOf}>
      {drawTile}
    </TileGrid>
  )
}

function NoCards<Row>({ definition: { texts }, set: { text, chips }, onChange }: ResultsProps<Row>) {
  // Looks at the chips only, not at the search text. With a text but no chips, the title quotes
  // the text and there is no button to clear filters.
  const isFiltered = chips.length > 0
  // Used only if the definition has no `noCards` text and nothing was searched for.
  const withoutSearch = isFiltered
    ? 'No cards match the current filters.'
    : 'No cards available for this set yet.'
  return (
    <div role="status">
      <EmptyState
        icon={SearchXIcon}
        title={texts.noCards ?? (text ? `No cards in this set match "${text}".` : withoutSearch)}
        action={isFiltered && <Button onClick={() => onChange(withoutChips(chips))}>Clear filters</Button>}
        className="[&_h2]:wrap-anywhere [&_h2]:text-base"
      >
        {!isFiltered && texts.emptyHint}
      </EmptyState>
    </div>
  )
}

function GrowingGrid<Row>({ setId, definition, set, drawTile }: ResultsProps<Row>) {
  // The key is a string, so it compares by content although the chips may be a new array after
  // each arranging. It changes with the set, the search text or the chips. The sort isn't passed
  // separately.
  const { count, drawMore } = useSlices(JSON.stringify([setId, set.text, set.chips]))
  return (
    <>
      <TileGrid rows={set.shown.slice(0, count)} keyOf={definition.keyOf}>
        {drawTile}
      </TileGrid>
      {count < set.shown.length ? (
        // The key remounts this after every slice, so that it checks again whether it is near the screen: on
        // a tall screen, one more slice may not push it away.
        <LoadMore key={count} auto onLoadMore={drawMore}>
          Loading more cards…
        </LoadMore>
      ) : (
        <ListEnd>All {set.shown.length} cards loaded</ListEnd>
      )}
    </>
  )
}
