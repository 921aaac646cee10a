/*
 * Looks up, on request, the cards of the selected expansion that have no usable price, and lists
 * them in a table. A click sends the expansion id, and the answer brings a status, which picks a
 * badge, and the cards, which become the rows. The describe functions below turn the raw flags and
 * counts of a card into short cell texts.
 */
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import {
  describePriced,
  findMissingPrices,
  type MissingPrices,
} from '@/lib/providers/scrydex/riftbound/riftbound-queries'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { type Column, ColumnTable } from '../../ColumnTable'
import { ConsoleCard } from '../../ConsoleCard'
import { Code, formatTime } from '../../cells'

/**
 * Taken from the type of the answer, so the columns follow the query when its card fields change.
 */
type Card = MissingPrices['cards'][number]

/**
 * Looked up directly by the status of the answer, so the keys must stay equal to the status
 * values.
 */
const BADGES = {
  market_data_ready: <Badge tone="good">Market data ready</Badge>,
  prices_partial: <Badge tone="warn">Prices partial</Badge>,
  price_unavailable: <Badge tone="bad">Price unavailable</Badge>,
}

const COLUMNS: Column<Card>[] = [
  {
    title: 'Number',
    // Adds the printed number only when it differs: number "7" with printed "007" gives "7 (007)",
    // two equal values give just "7", and a null number with printed "007" gives "— (007)".
    cell: ({ number, printed_number }) =>
      `${number ?? '—'}${printed_number && printed_number !== number ? ` (${printed_number})` : ''}`,
  },
  { title: 'Name', kind: 'prose', cell: (card) => card.name ?? '—' },
  { title: 'Rarity', cell: (card) => card.rarity ?? '—' },
  { title: 'Type', cell: (card) => card.type ?? '—' },
  { title: 'Domain', cell: describeDomain },
  { title: 'Variants', cell: describeVariants },
  { title: 'Price state', cell: describePriceState },
  { title: 'Last synced', cell: (card) => formatTime(card.last_synced_at) },
  { title: 'ID', cell: (card) => <Code>{card.scrydex_id}</Code> },
]

export function MissingPriceCards({ expansionId }: { expansionId: string }) {
  // Runs on a click and not on render, so the badge line and the table stay out until there is a
  // result.
  const { data: result, isPending, mutate } = useConsoleAction(findMissingPrices)
  return (
    <ConsoleCard
      title="Missing-price cards (selected expansion)"
      note="Lists cards in the selected expansion with no usable current display price (no cached row with market_usd > 0 or low_usd > 0). Does not call price_history and does not resync. Missing prices are NOT a sync failure — public Phase 2 will show “No market reference yet” instead of ₱0."
    >
      <Button
        size="sm"
        className="justify-self-start"
        disabled={!expansionId}
        busy={isPending}
        onClick={() => mutate(expansionId)}
      >
        View Missing Price Cards
      </Button>
      {result && (
        <p className="flex flex-wrap items-center gap-2 text-sm">
          {BADGES[result.status]}
          {describePriced(result)}
        </p>
      )}
      {result && result.cards.length > 0 && (
        <ColumnTable
          label="Cards without a price"
          className="max-h-96"
          columns={COLUMNS}
          rows={result.cards}
          keyOf={(card) => card.scrydex_id}
        />
      )}
    </ConsoleCard>
  )
}

/**
 * A list is joined with commas. Any other truthy value is printed as JSON, since an object would
 * otherwise show no readable content. The dash stands for a missing domain, while an empty list
 * gives empty text.
 */
function describeDomain({ domain }: Card) {
  if (Array.isArray(domain)) return domain.join(', ')
  return domain ? JSON.stringify(domain) : '—'
}

/**
 * Checks existence first, so the note about empty prices appears only for a card that has
 * variants. A count of 3 gives "3 · empty" if their prices are empty, and plain 3 otherwise.
 */
function describeVariants({ variant_count, variants_exist, variants_have_empty_prices }: Card) {
  if (!variants_exist) return `${variant_count} (none)`
  return variants_have_empty_prices ? `${variant_count} · empty` : variant_count
}

/**
 * The flag is tested before the count, because rows can exist and still hold no usable price. With
 * 2 such rows the text is "null/zero (2)"; without the flag, 0 rows give "no rows" and 2 give "2
 * rows".
 */
function describePriceState({ prices_exist_but_null_or_zero, price_row_count }: Card) {
  if (prices_exist_but_null_or_zero) return `null/zero (${price_row_count})`
  return price_row_count === 0 ? 'no rows' : `${price_row_count} rows`
}
