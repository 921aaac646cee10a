/*
 * Provides three read-only logs of the Scrydex sync: its jobs, the cards left without a match and
 * the webhook events received. The tabs follow one pattern, in which a query delivers the rows and
 * a constant list of columns says how to show them. The columns sit outside the components, as
 * they depend on nothing but the row.
 */
import { useQuery } from '@tanstack/react-query'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import type { ScrydexJob } from '@/lib/providers/scrydex/paged-queries'
import {
  eventsQuery,
  jobsQuery,
  type UnmatchedCard,
  unmatchedQuery,
  type WebhookEvent,
} from '@/lib/providers/scrydex/pokemon/pokemon-queries'
import { type Column, ColumnTable } from '../../ColumnTable'
import { Code, formatTime } from '../../cells'
import { JOB_STATUS, JobTable } from '../../JobTable'
import { Loaded } from '../../Loaded'

/**
 * Wraps long names, such as those of webhooks. On a phone, the sticky first column would otherwise leave no
 * room for the others.
 */
const LONG_NAME = 'wrap-anywhere block w-max max-w-44 whitespace-normal md:max-w-80'

/**
 * The target falls back with || rather than ??, so an empty expansion id is passed over like null:
 * the card id comes next, then the dash. The cards column reads as imported out of found, so 5
 * imported of 50 found gives 5/50.
 */
const JOB_COLUMNS: Column<ScrydexJob>[] = [
  {
    title: 'Type',
    // A dry run is marked here, next to its type, so its counts in the other columns aren't read
    // as those of a live job.
    cell: (job) => (
      <span className={LONG_NAME}>
        <Code>{job.job_type}</Code>
        {job.dry_run && ' (dry)'}
      </span>
    ),
  },
  JOB_STATUS,
  { title: 'Target', cell: (job) => <Code>{job.expansion_id || job.scrydex_card_id || '—'}</Code> },
  { title: 'Cards', kind: 'figure', cell: (job) => `${job.cards_imported}/${job.cards_found}` },
  { title: 'Prices', kind: 'figure', cell: (job) => job.prices_imported },
  { title: 'History', kind: 'figure', cell: (job) => job.history_imported },
  { title: 'Credits', kind: 'figure', cell: (job) => job.credits_estimated },
  { title: 'When', kind: 'time', cell: (job) => formatTime(job.created_at) },
]

/**
 * Hands the whole query to JobTable, whereas the other two tabs unwrap theirs with Loaded and pass
 * on the rows.
 */
export function HistoryTab() {
  const query = useQuery(jobsQuery())
  return (
    <Panel>
      <JobTable query={query} columns={JOB_COLUMNS} empty="No sync jobs yet." />
    </Panel>
  )
}

/**
 * A card with no confidence recorded is shown as 'low'. The badge alone therefore doesn't tell a
 * stored 'low' from a missing value.
 */
const UNMATCHED_COLUMNS: Column<UnmatchedCard>[] = [
  { title: 'Scrydex ID', cell: (card) => <Code>{card.scrydex_id}</Code> },
  { title: 'Name', kind: 'prose', cell: (card) => card.name },
  { title: 'Expansion', kind: 'prose', cell: (card) => card.expansion_name },
  { title: '#', cell: (card) => card.number },
  { title: 'Rarity', cell: (card) => card.rarity },
  { title: 'Lang', cell: (card) => card.language_code },
  { title: 'Confidence', cell: (card) => <Badge>{card.match_confidence ?? 'low'}</Badge> },
]

/**
 * The function inside Loaded receives the rows of the answer, so the table needs no case for
 * missing data. An answer with no rows leads to the table's own empty text.
 */
export function UnmatchedTab() {
  const query = useQuery(unmatchedQuery())
  return (
    <Panel>
      <Loaded query={query}>
        {(cards) => (
          <ColumnTable
            label="Unmatched cards"
            columns={UNMATCHED_COLUMNS}
            rows={cards}
            keyOf={(card) => card.scrydex_id}
            empty="No unmatched cards."
          />
        )}
      </Loaded>
    </Panel>
  )
}

/**
 * Events use their own id as row key, as the same event name can occur many times. An event
 * without expansions leaves that cell blank, because joining an empty list gives an empty string.
 */
const EVENT_COLUMNS: Column<WebhookEvent>[] = [
  {
    title: 'Event',
    // The span limits the width of the name, and the class applies to the code element inside it
    // as well, since wrapping is inherited.
    cell: (event) => (
      <span className={LONG_NAME}>
        <Code>{event.event_name}</Code>
      </span>
    ),
  },
  { title: 'Status', cell: (event) => <Badge>{event.status}</Badge> },
  { title: 'Expansions', kind: 'prose', cell: (event) => event.expansion_ids.join(', ') },
  { title: 'Received', cell: (event) => formatTime(event.received_at) },
]

export function WebhooksTab() {
  const query = useQuery(eventsQuery())
  // Names the endpoint, so that an admin with an empty log can compare it with the address set up
  // at the sender.
  const empty = (
    <>
      No webhook events yet. Endpoint: <Code>/api/public/hooks/scrydex</Code>
    </>
  )
  return (
    <Panel>
      <Loaded query={query}>
        {(events) => (
          <ColumnTable
            label="Webhook events"
            columns={EVENT_COLUMNS}
            rows={events}
            keyOf={(event) => event.id}
            empty={empty}
          />
        )}
      </Loaded>
    </Panel>
  )
}
