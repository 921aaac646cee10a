/*
 * Renders the price field of the sell form, keeping the typed text as it is in the form state and
 * turning it into a number just for the comparison with the maximum.
 */
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { formatPrice } from '@/lib/format-price'
import { MAX_PRICE } from '@/lib/listings/sell-fields'
import type { SellFormState } from '@/lib/listings/use-sell-form'

/**
 * Empty text converts to 0 and unreadable text to NaN. Neither is greater than `MAX_PRICE`, so
 * neither shows the error.
 */
export function PriceStep({ sell: { form, change } }: { sell: SellFormState }) {
  return (
    <Field
      label="Price (PHP)"
      required
      error={Number(form.price) > MAX_PRICE && `Enter at most ${formatPrice(MAX_PRICE)}.`}
      hint="Set the exact price buyers will see."
    >
      <Input
        type="number"
        inputMode="decimal"
        min={0}
        step={1}
        placeholder="0"
        leading="₱"
        value={form.price}
        onChange={(event) => change({ price: event.target.value })}
      />
    </Field>
  )
}
