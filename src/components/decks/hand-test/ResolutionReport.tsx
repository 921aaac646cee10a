/*
 * Reports how well the deck list was matched against the card database, once as a short status
 * pill and once as a table with a row for each looked-up name. Both components derive what they
 * show from `status` and `lookups` and keep no state. The colours by lookup status are exported,
 * so that the tiles of the hand use the same ones as the table.
 */
import { Badge } from '@/components/ui/badge'
import { Collapsible } from '@/components/ui/collapsible'
import { type CardTagMap, effectiveTags } from '@/lib/decks/hand-test/card-tags'
import type { ResolutionStatus } from '@/lib/decks/hand-test/use-list-resolution'
import type { CardLookup, CardLookups } from '@/lib/one-piece-cards'

/**
 * `status` describes the search as a whole, while each entry in `lookups` has a status of its own.
 */
type ResolutionProps = { status: ResolutionStatus; lookups: CardLookups }

export function DbStatusPill({ status, lookups }: ResolutionProps) {
  const all = Object.values(lookups)
  // Counts lookup entries, not copies in the deck: 9 entries with a card out of 12 give "9/12".
  const share = `${all.filter(({ card }) => card).length}/${all.length}`
  // `as const` keeps each tone a literal type instead of widening it to string.
  const lines = {
    idle: null,
    searching: { tone: 'gold', text: 'Searching card database…' },
    active: { tone: 'good', text: `Connected · ${share} matched` },
    partial: { tone: 'warn', text: `Partial match · ${share}` },
    no_codes: {
      tone: 'neutral',
      text: 'No card codes detected — add codes (e.g. OP05-117) for auto-tagging.',
    },
    unavailable: { tone: 'bad', text: 'Card database unavailable — manual tags still work.' },
  } as const
  // For `idle` there is no badge, but the surrounding status element stays in the page. Screen
  // readers announce changes inside such a region more reliably when it exists before its text
  // does.
  const line = lines[status]
  return (
    <div role="status" className="min-h-6">
      {line && (
        <Badge tone={line.tone} className="rounded-sm px-2.5 py-1 text-xs">
          {line.text}
        </Badge>
      )}
    </div>
  )
}

/**
 * The Record type makes the compiler demand a colour for each lookup status, including newly added
 * ones.
 */
export const STATUS_COLORS: Record<CardLookup['status'], string> = {
  matched: 'text-good',
  needs_review: 'text-good',
  no_match: 'text-bad',
  unknown: 'text-ink-faint',
}

/**
 * Inside the rows, `status` is that of the single card and hides the prop of the same name. A cost
 * or counter of 0 is printed as 0, since `??` puts the dash for null and undefined alone.
 */
export function ResolutionTable({ status, lookups, tags }: ResolutionProps & { tags: CardTagMap }) {
  const rows = Object.values(lookups)
  // Stays hidden while idle, while searching and when no codes were found. With `unavailable`, the
  // table still appears if there are any lookups.
  if (rows.length === 0 || !['active', 'partial', 'unavailable'].includes(status)) return null
  return (
    <Collapsible title={`Debug · card resolution (${rows.length})`} className="-my-2 text-ink-soft text-sm">
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to reach what scrolls */}
      <section aria-label="Card resolution" tabIndex={0} className="overflow-x-auto">
        <table className="data-table whitespace-nowrap text-sm">
          <thead>
            <tr>
              <th className="sticky left-0 bg-ground">Card</th>
              <th>Status</th>
              <th className="text-end">Cost</th>
              <th className="text-end">CTR</th>
              <th>Type</th>
              <th>Tags applied</th>
            </tr>
          </thead>
          <tbody>
            {rows.map(({ rawName, status, card }) => (
              <tr key={rawName}>
                <td className="sticky left-0 max-w-36 truncate bg-ground text-ink">{rawName}</td>
                <td className={STATUS_COLORS[status]}>{status}</td>
                <td className="text-end">{card?.cost ?? '—'}</td>
                <td className="text-end">{card?.counter ?? '—'}</td>
                <td>{card?.type ?? '—'}</td>
                <td>{effectiveTags(rawName, tags).join(', ') || '—'}</td>
              </tr>
            ))}
          </tbody>
        </table>
      </section>
    </Collapsible>
  )
}
