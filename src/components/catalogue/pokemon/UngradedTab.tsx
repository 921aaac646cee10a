import { TriangleAlertIcon } from 'lucide-react'
import { useState } from 'react'
import { ListEnd } from '@/components/catalogue/card-database/HubList'
import { MAY_DIFFER, PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { ChoiceField } from '@/components/ui/choice-field'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import { formatUsd } from '@/lib/catalogue/cards/external-price'
import { formatConditionLabel, formatVariantLabel } from '@/lib/catalogue/cards/price-labels'
import type { PokemonPublicPrice } from '@/lib/catalogue/pokemon/pokemon-card'
import {
  detectOutlier,
  groupUngraded,
  type PokemonRates,
  variantOf,
} from '@/lib/catalogue/pokemon/pokemon-prices'
import { type Column, PriceCell, PriceTable, tabClass } from './price-tables'

/** Columns with prices in the source's own currency. */
const DETAILED_COLUMNS: Column<PokemonPublicPrice>[] = [
  { title: 'variant', draw: (row) => formatVariantLabel(row.variant) },
  { title: 'condition', draw: (row) => formatConditionLabel(row.condition) },
  { title: 'low', isFigure: true, draw: (row) => formatUsd(row.low_price, row.currency) ?? '—' },
  { title: 'market', isFigure: true, draw: (row) => formatUsd(row.market_price, row.currency) ?? '—' },
  { title: 'currency', draw: (row) => row.currency || '—' },
]

// The colons prevent conflicts with the names of variants.
const PRIMARY = ':primary'
const ALL = ':all'

type UngradedTabProps = {
  prices: PokemonPublicPrice[]
  primary: PokemonPublicPrice | null
  rates: PokemonRates
}

export function UngradedTab({ prices, primary, rates }: UngradedTabProps) {
  const [choice, setChoice] = useState(PRIMARY)
  const [isDetailed, setIsDetailed] = useState(false)
  const groups = groupUngraded(prices)
  if (!groups[0]) return <ListEnd>No ungraded market references available.</ListEnd>

  const primaryVariant = primary ? variantOf(primary) : groups[0].variant
  const wanted = choice === PRIMARY ? primaryVariant : choice
  const choices = [
    { value: PRIMARY, label: `Primary (${formatVariantLabel(primaryVariant)})` },
    ...groups.map(({ variant }) => ({ value: variant, label: formatVariantLabel(variant) })),
    { value: ALL, label: 'All variants' },
  ]
  return (
    <div className={tabClass}>
      <h2>Ungraded Market References</h2>
      {groups.length > 1 && (
        <ChoiceField label="Variant:" choices={choices} value={choice} onChange={setChoice} />
      )}
      <PriceNote>
        Older Pokémon cards can have multiple printings. 1st Edition, Shadowless, and Unlimited are different
        variants and prices can differ significantly. Compare the variant carefully before using a price
        reference.
      </PriceNote>
      {groups
        .filter(({ variant }) => wanted === ALL || variant === wanted)
        .map((group) => (
          <VariantPrices
            key={group.variant}
            {...group}
            isPrimary={group.variant === primaryVariant}
            rates={rates}
          />
        ))}
      <PriceNote>{MAY_DIFFER}</PriceNote>
      <Button size="sm" aria-expanded={isDetailed} onClick={() => setIsDetailed(!isDetailed)}>
        {isDetailed ? 'Hide detailed table' : 'View detailed table'}
      </Button>
      {isDetailed && <PriceTable label="All ungraded prices" rows={prices} columns={DETAILED_COLUMNS} />}
    </div>
  )
}

type VariantPricesProps = {
  variant: string
  rows: PokemonPublicPrice[]
  isPrimary: boolean
  rates: PokemonRates
}

function VariantPrices({ variant, rows, isPrimary, rates }: VariantPricesProps) {
  return (
    <Panel className={cn('grid gap-2.5', isPrimary && 'inset-ring-gold/45')}>
      <h3 className="flex items-center justify-between gap-2">
        {formatVariantLabel(variant)}
        {isPrimary && <Badge tone="gold">Primary</Badge>}
      </h3>
      <DefinitionList>
        {rows.map((row) => (
          <Definition key={JSON.stringify(row)} term={formatConditionLabel(row.condition)}>
            <PriceCell value={row.market_price} currency={row.currency} rates={rates} />
          </Definition>
        ))}
      </DefinitionList>
      {detectOutlier(rows) && (
        <Badge tone="warn" variant="text">
          <TriangleAlertIcon aria-hidden />
          External market data may include outliers.
        </Badge>
      )}
    </Panel>
  )
}
