import { useQuery } from '@tanstack/react-query'
import { useEffect } from 'react'
import { Field } from '@/components/ui/field'
import { Panel } from '@/components/ui/panel'
import { Select } from '@/components/ui/select'
import { formatJpy } from '@/lib/catalogue/cards/external-price'
import { formatVariantLabel } from '@/lib/catalogue/cards/price-labels'
import { pokemonVariantsQuery } from '@/lib/catalogue/pokemon/pokemon-queries'
import { normVariantKey, type PokemonPricedVariant } from '@/lib/catalogue/pokemon/pokemon-variants'

type PokemonVariantSelectorProps = {
  /** The card's id in our own catalogue. */
  cardId: string | null
  value: string | null
  /** `isOnly` means that this is the only print with a price. The seller's copy may still be another one. */
  onChange: (variant: string, isOnly: boolean) => void
  /** Selects the first print automatically if there is no value. */
  autoSelectFirst?: boolean
}

/** Selects the print of a listing's card. Hidden for a card without prices. */
export function PokemonVariantSelector({
  cardId,
  value,
  onChange,
  autoSelectFirst = true,
}: PokemonVariantSelectorProps) {
  const { data: variants = [] } = useQuery(pokemonVariantsQuery(cardId))
  const [first, ...others] = variants
  const isOnly = others.length === 0

  // If only one print has a price, it is selected, whatever was saved before.
  const settled = first && (isOnly || (autoSelectFirst && !value)) ? first.variant : null
  useEffect(() => {
    if (settled !== null && settled !== value) onChange(settled, isOnly)
  }, [settled, value, isOnly, onChange])

  if (!first) return null
  if (isOnly) {
    return (
      <Panel>
        <h3>Pokémon Variant</h3>
        <p>{formatVariantLabel(first.variant)}</p>
        <p className="mt-1 text-ink-faint text-sm">
          Only one priced variant is available for this card in our market data.
        </p>
      </Panel>
    )
  }
  const chosen = variants.find(({ variant }) => normVariantKey(variant) === normVariantKey(value)) ?? first
  return (
    <Field
      label="Pokémon Variant"
      hint="Separate from the “Foil / Finish” field below. Reference price updates to match the selected variant."
    >
      <Select value={chosen.variant} onChange={(event) => onChange(event.target.value, false)}>
        {variants.map((entry) => (
          <option key={entry.variant} value={entry.variant}>
            {formatVariantLabel(entry.variant)} · {formatVariantPrice(entry)}
          </option>
        ))}
      </Select>
    </Field>
  )
}

function formatVariantPrice({ market_price, low_price, currency }: PokemonPricedVariant): string {
  const amount = market_price ?? low_price
  if (amount === null) return '—'
  // Japanese cards are priced in yen.
  const price = currency.toUpperCase() === 'JPY' ? formatJpy(amount) : `$${amount.toFixed(2)}`
  return market_price === null ? `~${price}` : `${price}`
}
