/*
 * Audits how the variants of one English One Piece expansion travel from the source to stored rows
 * and on to public display. The selected expansion id is the only state, and changing it builds a
 * new audit query. A second query fills the select with expansions, independently of the audit.
 * AuditResult then shows the counts, a shortened table and the missing examples, with the table
 * and the examples sharing describeCodes.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Select } from '@/components/ui/select'
import {
  type OpEnAudit as Audit,
  OP_EN_REQUESTS,
  opEnAuditQuery,
} from '@/lib/providers/scrydex/paged-queries'
import { type Column, ColumnTable } from '../../ColumnTable'
import { ConsoleCard } from '../../ConsoleCard'
import { Code, NameWithId } from '../../cells'
import { FactBox } from '../../FactBox'
import { Loaded } from '../../Loaded'

/**
 * Derived from the audit's own type, so the columns follow any change in the shape of its rows.
 */
type AuditRow = Audit['rows'][number]

/**
 * Limits the table alone. With 60 audited rows, 40 are shown, while the figure tiles still display
 * the counts delivered with the audit.
 */
const SHOWN_ROWS = 40

/**
 * Prices fall back with ?? rather than ||, so a price of 0 is shown as 0 and only null or
 * undefined becomes a dash.
 */
const COLUMNS: Column<AuditRow>[] = [
  { title: 'Source', cell: (row) => <NameWithId name={row.source_item_name} id={describeCodes(row)} /> },
  { title: 'Variant', cell: (row) => row.source_variant_label ?? 'Base' },
  { title: 'Source USD', kind: 'figure', cell: (row) => row.source_market_usd ?? '—' },
  {
    title: 'Stored',
    // The stored card id decides whether anything is shown. A stored card without a price row
    // still gets its variant key, with a dash in place of the row id.
    cell: (row) =>
      row.stored_card_id ? (
        <NameWithId
          name={<Code>{row.stored_variant_key}</Code>}
          id={`price row ${row.stored_price_row_id ?? '—'}`}
        />
      ) : (
        '—'
      ),
  },
  {
    title: 'Public',
    cell: (row) =>
      row.public_included ? <Badge tone="good">Included</Badge> : <Badge tone="bad">Excluded</Badge>,
  },
  { title: 'Selected USD', kind: 'figure', cell: (row) => row.selected_public_price ?? '—' },
  { title: 'Reason', cell: (row) => row.exclusion_reason ?? row.source_membership_reason },
]

/**
 * COLUMNS above may refer to this constant before it is initialised, because its cells call it
 * only when rows are rendered, after the module has loaded.
 */
const describeCodes = (row: AuditRow) => `${row.source_card_id} · ${row.source_printed_code ?? '—'}`

export function OpEnAudit() {
  const [auditExpansionId, setAuditExpansionId] = useState('OP15')
  // The empty default lets the select render while the list is loading or after it has failed. The
  // audit doesn't wait for this list.
  const { data: expansions = [] } = useQuery(OP_EN_REQUESTS.expansions)
  const query = useQuery(opEnAuditQuery(auditExpansionId))
  return (
    <ConsoleCard title="OP EN Variant Audit" refreshes={query}>
      <Select
        aria-label="Expansion to audit"
        value={auditExpansionId}
        onChange={({ target }) => setAuditExpansionId(target.value)}
      >
        {/* Without this option, the select would show its first expansion above the figures of another. */}
        {!expansions.some((row) => row.expansion_id === auditExpansionId) && (
          <option hidden value={auditExpansionId}>
            {auditExpansionId}
          </option>
        )}
        {expansions.map(({ expansion_id, name }) => (
          <option key={expansion_id} value={expansion_id}>
            {expansion_id} · {name}
          </option>
        ))}
      </Select>
      <Loaded query={query} waiting="Loading audit…">
        {(audit) => <AuditResult audit={audit} />}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * The missing examples are rendered in full, without a slice, so the 20 in their heading depends
 * on how many the audit delivers. Rows are keyed by variant_key because several variants can
 * belong to one source card.
 */
function AuditResult({ audit }: { audit: Audit }) {
  return (
    <>
      <p className="text-ink-soft text-sm">Grouping: {audit.grouping_field}</p>
      <FigureGrid className="sm:grid-cols-5">
        <FigureTile label="Source variants" value={audit.source_variants_count} />
        <FigureTile label="Stored variants" value={audit.stored_variants_count} />
        <FigureTile label="Public visible" value={audit.public_visible_variants_count} />
        <FigureTile label="Missing source" value={audit.missing_source_variants_count} />
        <FigureTile label="Missing chase" value={audit.missing_chase_variants_count} />
      </FigureGrid>
      <ColumnTable
        label="Variants"
        columns={COLUMNS}
        rows={audit.rows.slice(0, SHOWN_ROWS)}
        keyOf={(row) => row.variant_key}
      />
      <FactBox title="First 20 missing examples" className="gap-2">
        {audit.missing_examples.length === 0 && <p>No missing in-expansion variants.</p>}
        {audit.missing_examples.map((row) => (
          <NameWithId
            key={row.variant_key}
            name={`${row.source_item_name} · ${row.source_variant_label ?? 'Base'}`}
            id={`${describeCodes(row)} · ${row.exclusion_reason}`}
          />
        ))}
      </FactBox>
    </>
  )
}
