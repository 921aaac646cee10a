/*
 * Reports how many tracked cards have data and images, and lets the user work through the
 * unresolved ones by saving overrides. Tracked lookups come from the playtest state, while misses
 * and overrides are read afresh from their stores on each render. Those stores don't notify React,
 * so changes made here go through one helper that runs the change, closes the repair form and
 * forces a redraw. A repair starts from a miss or from an existing override; both are turned into
 * the same form and edited in the same dialog.
 */
import { type ReactNode, useReducer, useState } from 'react'
import { Button, type ButtonProps } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { download } from '@/lib/base/download'
import { toast } from '@/lib/base/toast'
import {
  type CardOverride,
  deleteCardOverride,
  getCardOverrides,
  saveCardOverride,
} from '@/lib/decks/lookup/card-overrides'
import {
  clearMissingCardReport,
  exportMissingCardsCSV,
  exportMissingCardsJSON,
  getMissingCardReport,
  type MissingCardEntry,
} from '@/lib/decks/lookup/missing-cards'
import {
  type RepairForm,
  repairOfMiss,
  repairOfOverride,
} from '@/lib/simulator/playtest/diagnostics/card-repair'
import { Caption } from '../controls/Caption'
import { ScrollList } from '../controls/ScrollList'
import { usePlaytest } from '../playtest-context'
import { RepairDialog } from './RepairDialog'

/**
 * Limits the rows drawn, not the count: with 120 misses the list holds the first 50 and the queue
 * line still says 120.
 */
const SHOWN_MISSES = 50

/** Changes only data that is saved in this browser. */
export function DatabaseHealthPanel() {
  const lookups = Object.values(usePlaytest((state) => state.lookups))
  const [showsDetails, setShowsDetails] = useState(false)
  const [showsOverrides, setShowsOverrides] = useState(false)
  // Holds the form being edited, and doubles as the open state of the dialog: null means closed.
  const [repair, setRepair] = useState<RepairForm | null>(null)
  // The number itself is never read. Raising it makes React render again, which reads the misses
  // and overrides anew.
  const [, redraw] = useReducer((count: number) => count + 1, 0)
  const misses = getMissingCardReport()
  const overrides = getCardOverrides()
  // `card ?? []` drops lookups without a card, because `flatMap` flattens an empty array to
  // nothing. With 50 lookups of which 3 have no card, this holds 47, and "Missing meta" shows 50 -
  // 47 = 3.
  const cards = lookups.flatMap(({ card }) => card ?? [])

  // Save, delete and reset all pass through here. The order matters: if `change` throws, the two
  // lines after it are skipped, so an open repair form keeps what was typed and a toast shows the
  // error. On success any open form is closed.
  function changeStorage(change: () => void) {
    try {
      change()
      setRepair(null)
      // Needed besides `setRepair(null)`: for a reset or delete with no form open, that state is
      // already null and setting it again would not cause a render.
      redraw()
    } catch (error) {
      toast.error("This browser couldn't save the change.", { description: String(error) })
    }
  }

  // A miss is keyed by its reason plus its code, or its raw name when it has no code, so one card
  // missed for two reasons gets two distinct keys.
  return (
    <Panel asChild>
      <section aria-label="Database Health" className="flex min-w-0 flex-col gap-1 text-ink-soft text-sm">
        <header className="flex flex-wrap items-center">
          <Caption className="mr-auto">Database Health</Caption>
          <LinkButton aria-expanded={showsDetails} onClick={() => setShowsDetails(!showsDetails)}>
            {showsDetails ? 'hide' : 'details'}
          </LinkButton>
          <LinkButton aria-expanded={showsOverrides} onClick={() => setShowsOverrides(!showsOverrides)}>
            overrides ({overrides.length})
          </LinkButton>
          <LinkButton onClick={() => saveReport('json', exportMissingCardsJSON(), 'application/json')}>
            export JSON
          </LinkButton>
          <LinkButton onClick={() => saveReport('csv', exportMissingCardsCSV(), 'text/csv')}>
            export CSV
          </LinkButton>
          <LinkButton onClick={() => changeStorage(clearMissingCardReport)}>reset</LinkButton>
        </header>
        <p>
          Tracked: {lookups.length} · Matched: {cards.length} · Missing meta: {lookups.length - cards.length}{' '}
          · Missing image: {cards.filter((card) => !card.imageUrl && !card.image).length}
        </p>
        <p>
          Unresolved queue: {misses.length} · Overrides: {overrides.length}
        </p>
        {showsDetails && misses.length > 0 && (
          <ScrollList aria-label="Unresolved cards">
            {misses.slice(0, SHOWN_MISSES).map((miss) => (
              <Line key={`${miss.reason}:${miss.code ?? miss.rawName}`} text={describeMiss(miss)}>
                <LinkButton onClick={() => setRepair(repairOfMiss(miss))}>repair</LinkButton>
              </Line>
            ))}
          </ScrollList>
        )}
        {showsOverrides && overrides.length > 0 && (
          <ScrollList aria-label="Overrides">
            {overrides.map((override) => (
              <Line key={override.code} text={describeOverride(override)}>
                <LinkButton onClick={() => setRepair(repairOfOverride(override))}>edit</LinkButton>
                <LinkButton onClick={() => changeStorage(() => deleteCardOverride(override.code))}>
                  delete
                </LinkButton>
              </Line>
            ))}
          </ScrollList>
        )}
        {repair && (
          <RepairDialog
            form={repair}
            onChange={setRepair}
            onSave={(card) => changeStorage(() => saveCardOverride(card))}
            onClose={() => setRepair(null)}
          />
        )}
      </section>
    </Panel>
  )
}

/**
 * The time in milliseconds keeps the names of successive exports apart.
 */
function saveReport(extension: string, content: string, mime: string) {
  download(`holvane-missing-${Date.now()}.${extension}`, content, mime)
}

/**
 * A missing code becomes a dash, and `filter(Boolean)` removes an empty source list or deck name
 * so that no stray separator is left. A miss without a code, seen 3 times in sources a and b with
 * no deck name, ends in "— ×3 · a, b".
 */
function describeMiss({ reason, code, count, sources, deckName }: MissingCardEntry): string {
  return [`[${reason}] ${code ?? '—'} ×${count}`, sources.join(', '), deckName].filter(Boolean).join(' · ')
}

/**
 * The type test keeps a cost of 0, which prints as "cost 0"; a plain truth test would drop it.
 * Without a numeric cost the entry is `false` and is filtered out.
 */
function describeOverride({ code, name, type, cost }: CardOverride): string {
  return [code, name, type, typeof cost === 'number' && `cost ${cost}`].filter(Boolean).join(' · ')
}

/**
 * Props are spread last, so a caller can override the variant or size, but a passed `className`
 * replaces the one here and isn't merged with it.
 */
function LinkButton(props: ButtonProps) {
  return <Button variant="quiet" size="sm" className="px-2 text-gold" {...props} />
}

function Line({ text, children }: { text: string; children: ReactNode }) {
  return (
    <li className="flex min-h-11 items-center pr-1">
      <span className="wrap-anywhere min-w-0 flex-1 font-mono">{text}</span>
      {children}
    </li>
  )
}
