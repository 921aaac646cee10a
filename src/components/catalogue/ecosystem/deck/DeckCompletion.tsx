/*
 * Lets the reader mark owned copies of each card and shows how much of the deck is still missing.
 * DeckCompletion holds no state: the tally and the open or closed flag come in as props, and each
 * press goes back to the parent through a callback. The new tally then returns as a prop, and
 * measureCompletion derives the figures, the badge and the missing list from it, so they cannot
 * disagree. OwnedRow does the marking, and MissingCards shows what is left.
 */
import { CircleCheckIcon, CircleIcon, MinusIcon, PackageIcon, PlusIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import {
  countOwned,
  type DeckRow,
  measureCompletion,
  type OwnedTally,
} from '@/lib/catalogue/ecosystem/deck-rows'
import { CardLine, CardLines } from '../CardLine'
import { EcoSection } from '../EcoSection'
import { cardOf, type DeckView } from './deck-view'

/**
 * One press moves one copy. The row goes along so that the holder of the tally knows which entry
 * to change.
 */
type OnAdjust = (row: DeckRow, delta: 1 | -1) => void

type DeckCompletionProps = {
  view: DeckView
  owned: OwnedTally
  onAdjust: OnAdjust
  isShowingMissing: boolean
  onToggleMissing: () => void
}

export function DeckCompletion({
  view,
  owned,
  onAdjust,
  isShowingMissing,
  onToggleMissing,
}: DeckCompletionProps) {
  // Worked out again on each render, so no completion figure is stored that could go stale.
  // `missing` holds rows, so its length counts entries, whereas missingCopies feeds the figure
  // given in cards.
  const { totalCards, missing, missingCopies, coverage } = measureCompletion(view.rows, owned)
  return (
    <EcoSection
      icon={PackageIcon}
      title="Deck Completion"
      subtitle="Track what you own — listings come from individual sellers"
      action={`${missing.length} missing`}
    >
      <div className="grid grid-cols-1 gap-2.5">
        <FigureGrid aria-live="polite" className="grid-cols-3 [&_dd]:whitespace-normal">
          <FigureTile label="Total cards" value={totalCards} />
          <FigureTile label="Missing" value={`${missingCopies} cards`} />
          <FigureTile label="Coverage" value={coverage} />
        </FigureGrid>
        <Panel className="p-0">
          <div className="flex items-baseline justify-between gap-3 px-3.5 py-3">
            <h3 className="text-md">Mark what you own</h3>
            <span className="text-ink-faint text-xs">tap +/− per card</span>
          </div>
          <ul className="scrollbar-thin relative max-h-86 overflow-y-auto">
            {view.rows.map((row) => (
              <OwnedRow key={row.key} row={row} have={countOwned(row, owned)} onAdjust={onAdjust} />
            ))}
          </ul>
        </Panel>
        <Button variant="ghost" aria-expanded={isShowingMissing} onClick={onToggleMissing}>
          {isShowingMissing ? 'Hide Missing Cards' : 'View Missing Cards'}
          {!isShowingMissing && missing.length > 0 && <Badge tone="gold">{missing.length}</Badge>}
        </Button>
        {isShowingMissing && <MissingCards view={view} missing={missing} />}
      </div>
    </EcoSection>
  )
}

function OwnedRow({ row, have, onAdjust }: { row: DeckRow; have: number; onAdjust: OnAdjust }) {
  // The test is equality, so it relies on `have` never passing the quantity. With 4 of 4 the row
  // gets its check mark and the plus button locks; 5 of 4 would count as incomplete and leave plus
  // enabled. At 0 the minus button locks, which keeps presses from going below zero.
  const isComplete = have === row.qty
  return (
    <li className="flex items-center border-line/50 border-t py-1 pr-1.5 pl-3.5">
      {isComplete ? (
        <CircleCheckIcon aria-hidden className="size-4.5 shrink-0 text-good" />
      ) : (
        <CircleIcon aria-hidden className="size-4.5 shrink-0 text-ink-faint" />
      )}
      <div className="ml-2.5 min-w-0 flex-1">
        <p className="truncate font-medium text-md">{row.name}</p>
        <p className="truncate text-ink-faint text-xs">{row.code}</p>
      </div>
      <IconButton
        label={`Remove one owned ${row.name}`}
        disabled={have === 0}
        onClick={() => onAdjust(row, -1)}
      >
        <MinusIcon />
      </IconButton>
      <span className="price min-w-8 text-center text-md">
        {have}/{row.qty}
      </span>
      <IconButton label={`Add one owned ${row.name}`} disabled={isComplete} onClick={() => onAdjust(row, 1)}>
        <PlusIcon />
      </IconButton>
    </li>
  )
}

/**
 * Each row arrives with its `need` already worked out, so nothing is subtracted here. The note
 * about sellers stays below both the list and the message for a complete deck.
 */
function MissingCards({ view, missing }: { view: DeckView; missing: (DeckRow & { need: number })[] }) {
  return (
    <>
      {missing.length === 0 ? (
        <Panel className="text-center text-good text-md">
          ✨ Deck complete — every card is marked as owned.
        </Panel>
      ) : (
        <CardLines>
          {missing.map((row) => (
            <CardLine
              key={row.key}
              {...cardOf(view, row)}
              end={
                <span className="grid text-end text-ink-faint text-xs">
                  Need <span className="price text-base text-ink">×{row.need}</span>
                </span>
              }
            >
              <span className="truncate">{row.code}</span>
              <span className="text-ink-faint">Check Holvane for live seller listings.</span>
            </CardLine>
          ))}
        </CardLines>
      )}
      <p className="text-ink-faint text-xs">
        Listings come from individual Holvane sellers, not centralized inventory.
      </p>
    </>
  )
}
