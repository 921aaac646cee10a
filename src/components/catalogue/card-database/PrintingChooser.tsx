/*
 * Draws one chip link per printing of a card and marks the printing that `card` itself is, or
 * draws nothing if there is no second one to choose. The choice isn't kept in component state: a
 * click stays on the same route and only changes the search parameters.
 */
import { Link } from '@tanstack/react-router'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { Field } from '@/components/ui/field'
import type { Printing } from '@/lib/catalogue/card-database/printings'
import { useOwnUrl, useUrlSearch } from '@/lib/catalogue/card-database/use-url-search'

/** Links to the card's printings. Each has its own URL, which keeps `from` for the link back. */
export function PrintingChooser({ card }: { card: Printing & { all_variants: readonly Printing[] } }) {
  // Both hooks run before the early return below, because React needs the same hooks in each
  // render.
  const ownUrl = useOwnUrl()
  // Only the first hop falls back to the page's own URL. Later hops pass the same `from` along, so
  // it doesn't become the previous printing.
  const from = useUrlSearch().address.from ?? ownUrl
  if (card.all_variants.length < 2) return null
  return (
    <Field label="Variants / Printings">
      <ChipRow wrap>
        {card.all_variants.map(({ variant_key, variant_name, variant_label }) => {
          const isShown = variant_key === card.variant_key
          return (
            <Chip key={variant_key} selected={isShown} asChild>
              <Link
                to="."
                search={{ variant: variant_name ?? undefined, from }}
                resetScroll={false}
                aria-current={isShown}
              >
                {variant_label ?? 'Base'}
              </Link>
            </Chip>
          )
        })}
      </ChipRow>
    </Field>
  )
}
