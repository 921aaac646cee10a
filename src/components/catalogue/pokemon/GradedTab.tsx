/*
 * Shows the graded prices of a card, filtered by grading company. The chosen company is the one
 * piece of state: it narrows the rows, which then feed both the summary tiles and the full table
 * below them. A price that the data marks as an anomaly carries the tier that beats it, and both
 * views use that tier to word their warning.
 */
import { useState } from 'react'
import { ListEnd } from '@/components/catalogue/card-database/HubList'
import { BASED_ON_MARKET_DATA } from '@/components/catalogue/card-database/PriceBox'
import { PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { Select } from '@/components/ui/select'
import { cn } from '@/lib/base/cn'
import { tierLabel } from '@/lib/catalogue/cards/grade-ladder'
import { formatVariantLabel } from '@/lib/catalogue/cards/price-labels'
import type { PokemonPublicPrice } from '@/lib/catalogue/pokemon/pokemon-card'
import {
  formatGradeSuffix,
  type GradedRow,
  gradeDesignationLabel,
  listCompanies,
  listGraded,
  type PokemonRates,
  summarizeGrades,
} from '@/lib/catalogue/pokemon/pokemon-prices'
import { type Column, PriceCell, PriceTable, priceColumns, tabClass } from './price-tables'

/**
 * These columns don't depend on the exchange rates and so can be shared by all renders. The price
 * columns do, and are added when the table is drawn.
 */
const COLUMNS: Column<GradedRow>[] = [
  { title: 'Company', draw: (row) => row.company || '—' },
  { title: 'Grade', draw: (row) => <Grade row={row} /> },
  { title: 'Variant', draw: (row) => formatVariantLabel(row.variant) },
]

export function GradedTab({ prices, rates }: { prices: PokemonPublicPrice[]; rates: PokemonRates }) {
  const companies = listCompanies(prices)
  const hasPsa = companies.includes('PSA')
  // A null company means all of them. PSA is the first choice if it has prices. The initial value
  // is read on the first render only, so the tab relies on the page remounting it for another
  // card.
  const [company, setCompany] = useState(hasPsa ? 'PSA' : null)
  // This exit has to stay below useState, because React requires the same hooks in the same order
  // at every render.
  if (prices.length === 0) return <ListEnd>No graded market references available.</ListEnd>

  const rows = listGraded(prices, company)
  // A select can hold only text, so null is shown as the empty option and turned back into null on
  // change. The PSA message needs both conditions: it goes away once a company is picked, and it
  // doesn't appear when someone with PSA prices asks for all companies. The summary is left out
  // for all companies, since equal grades from different companies would otherwise stand side by
  // side under no company name.
  return (
    <div className={tabClass}>
      <h2>Graded Market References</h2>
      <Select
        aria-label="Grading company"
        value={company ?? ''}
        onChange={(event) => setCompany(event.target.value || null)}
      >
        {companies.map((name) => (
          <option key={name} value={name}>
            {name}
          </option>
        ))}
        <option value="">All companies</option>
      </Select>
      {!company && !hasPsa && (
        <p className="text-ink-soft text-sm">No PSA references available. Showing all companies.</p>
      )}
      <PriceNote>Estimated Market Reference · External reference. {BASED_ON_MARKET_DATA}</PriceNote>
      {company && (
        <ul className="grid grid-cols-2 gap-2 empty:hidden sm:grid-cols-3">
          {summarizeGrades(rows).map((row) => (
            <GradeSummary key={`${row.grade} ${row.is_perfect}`} company={company} row={row} rates={rates} />
          ))}
        </ul>
      )}
      <PriceTable
        label="Graded prices"
        rows={rows}
        columns={[...COLUMNS, ...priceColumns(rates)]}
        fold={{ after: 15, more: 'Show more' }}
      />
    </div>
  )
}

/**
 * The company comes in as a separate prop because the parent has already checked that one is
 * chosen. With an anomaly, the tile gets a warning ring and names the tier whose price is higher.
 */
function GradeSummary({ company, row, rates }: { company: string; row: GradedRow; rates: PokemonRates }) {
  return (
    <Panel asChild className={cn('p-3', row.anomaly && 'inset-ring-warn/60')}>
      <li>
        <p className="font-semibold text-ink-soft text-xs">
          {company} {formatGradeSuffix(row)}
        </p>
        <PriceCell value={row.market_price} currency={row.currency} rates={rates} />
        {row.anomaly && (
          <p className="mt-1 text-2xs text-warn">
            Source anomaly · below {company} {tierLabel(company, row.anomaly.beatenByTier)} reference
          </p>
        )}
      </li>
    </Panel>
  )
}

function Grade({ row }: { row: GradedRow }) {
  // The designation is shown as a badge beside the grade, and a row that has none gets no badge. A
  // missing or empty grade becomes a dash.
  const designation = gradeDesignationLabel(row)
  return (
    <span className="flex flex-wrap items-center gap-1">
      {row.grade || '—'}
      {designation && <Badge>{designation}</Badge>}
      {row.anomaly && (
        <Badge
          tone="warn"
          variant="text"
          title={`This estimated reference is currently below a lower/standard grade in the external source. Verify before pricing. (Below ${row.company} ${tierLabel(row.company, row.anomaly.beatenByTier)})`}
        >
          Source anomaly
        </Badge>
      )}
    </span>
  )
}
