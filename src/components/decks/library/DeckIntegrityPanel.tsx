/*
 * Checks whether the cards of both decks can be resolved and shows the outcome as a badge, a
 * warning and a table. A check starts by itself when the card names change, if `autoRun` is set,
 * or by hand with the button. `run` sends both maps through a mutation; once it settles, the
 * report is stored here and also passed to the parent. A failed check clears the report and shows
 * the error message instead.
 */
import { useMutation } from '@tanstack/react-query'
import { CheckIcon, CloudIcon, CpuIcon, DatabaseIcon, XIcon } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Notice } from '@/components/ui/notice'
import { plainMessage } from '@/lib/base/plain-message'
import {
  type DeckIntegrityItem,
  type DeckIntegrityReport,
  type DeckMap,
  validateDeckIntegrity,
} from '@/lib/decks/library/deck-integrity'

/**
 * The keys of the two maps decide when an automatic check runs. A change in the values alone
 * doesn't start one.
 */
type DeckIntegrityPanelProps = {
  playerLookups: DeckMap
  enemyLookups: DeckMap
  autoRun?: boolean
  /** Called with `null` if the check itself failed. */
  onReport?: (report: DeckIntegrityReport | null) => void
}

export function DeckIntegrityPanel({
  playerLookups,
  enemyLookups,
  autoRun = true,
  onReport,
}: DeckIntegrityPanelProps) {
  // Kept apart from the mutation's own data, so the last report stays visible while a new check is
  // pending.
  const [report, setReport] = useState<DeckIntegrityReport | null>(null)
  // A mutation takes a single argument, which is why `run` passes the two maps as a pair.
  const check = useMutation({ mutationFn: validateDeckIntegrity })

  function run() {
    // If several checks overlap, this is only called for the latest.
    check.mutate([playerLookups, enemyLookups], {
      // Runs after success and failure alike. As a callback given to `mutate`, it is skipped if
      // the panel unmounts before the check ends.
      onSettled(result) {
        // `result` is undefined after a failure. Storing null then removes the old report, so that
        // outdated results don't stand next to the error.
        setReport(result ?? null)
        onReport?.(result ?? null)
      },
    })
  }

  // Depends on the names, not on their number: another deck often has just as many.
  const names = JSON.stringify([[...playerLookups.keys()], [...enemyLookups.keys()]])
  // An effect event sees the latest props without being a dependency of the effect. A parent that
  // passes new maps or a new `onReport` on each render therefore doesn't start a check each time.
  const onDecksChange = useEffectEvent((_names: string) => run())
  // Runs on mount, when the names change and when `autoRun` is switched on. The names are nested
  // by deck, so a card that moves from one deck to the other also changes the string:
  // [["A"],["B"]] becomes [[],["B","A"]].
  useEffect(() => {
    if (autoRun) onDecksChange(names)
  }, [autoRun, names])

  return (
    <section aria-label="Deck Integrity" className="flex flex-col gap-2 rounded-md border border-line p-3">
      <header className="flex flex-wrap items-center gap-2">
        <DatabaseIcon aria-hidden className="size-4 text-ink-soft" />
        <h3 className="text-md">Deck Integrity</h3>
        {report && (
          <Badge role="status" tone={report.ok ? 'good' : 'bad'}>
            {report.ok ? 'All resolved' : `${report.missingCodes.length} missing`}
          </Badge>
        )}
        <Button size="sm" className="ml-auto" busy={check.isPending} busyLabel="Checking…" onClick={run}>
          Re-check
        </Button>
      </header>
      {check.error && (
        <p role="alert" className="text-bad text-sm">
          {plainMessage(check.error.message)}
        </p>
      )}
      {report && !report.ok && <BlockedNotice report={report} />}
      {report && <IntegrityTable items={report.items} />}
    </section>
  )
}

/**
 * Rendered for a report that isn't ok. Missing codes and unreadable lines are separate problems,
 * so each has its own paragraph, shown if its list has entries.
 */
function BlockedNotice({ report: { missingCodes, unparseableKeys } }: { report: DeckIntegrityReport }) {
  return (
    <Notice tone="warn">
      <b className="font-semibold">Run blocked — unresolved card data</b>
      {missingCodes.length > 0 && <p>Missing from DB / API / cache:&nbsp;{missingCodes.join(', ')}</p>}
      {unparseableKeys.length > 0 && <p>{unparseableKeys.length} deck line(s) had no parseable card code.</p>}
      <p>
        Reported codes are queued in <b>Admin → Missing Cards</b>.
      </p>
    </Notice>
  )
}

/**
 * A line without a code gets a dash, and one without a name shows its raw key, so it can still be
 * found in the deck list. The wrapper limits the height and scrolls, while the table head stays in
 * place.
 */
function IntegrityTable({ items }: { items: DeckIntegrityItem[] }) {
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard must be able to scroll it
    <div tabIndex={0} className="scrollbar-thin max-h-56 overflow-auto">
      <table className="data-table whitespace-nowrap">
        <thead className="sticky top-0 z-1 bg-surface [&_svg]:mr-1 [&_svg]:inline [&_svg]:size-3.5">
          <tr>
            <th>Code</th>
            <th>Name</th>
            <th>
              <CpuIcon aria-hidden />
              Cache
            </th>
            <th>
              <DatabaseIcon aria-hidden />
              Backend
            </th>
            <th>
              <CloudIcon aria-hidden />
              External
            </th>
            <th>Status</th>
          </tr>
        </thead>
        <tbody>
          {items.map((item, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: both decks may contain the same line without a code
            <tr key={index} className={item.status === 'missing' ? 'bg-bad/10' : undefined}>
              <td className="font-mono">{item.code ?? '—'}</td>
              <td>{item.name ?? item.rawKey}</td>
              <td>
                <SourceIcon ok={item.inCache} />
              </td>
              <td>
                <SourceIcon ok={item.inBackend} />
              </td>
              <td>
                <SourceIcon ok={item.inExternal} />
              </td>
              <td className={item.status === 'missing' ? 'font-semibold text-bad' : undefined}>
                {item.status}
              </td>
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  )
}

/**
 * The icon is the sole content of its cell, so it needs a label for screen readers.
 */
function SourceIcon({ ok }: { ok: boolean }) {
  if (ok) return <CheckIcon role="img" aria-label="yes" className="inline size-4 text-good" />
  return <XIcon role="img" aria-label="no" className="inline size-4 text-ink-faint" />
}
