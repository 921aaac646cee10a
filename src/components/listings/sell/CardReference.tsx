import { MarketReferenceCard } from '@/components/catalogue/market-reference/MarketReferenceCard'
import type { SellFormState } from '@/lib/listings/sell/use-sell-form'

type CardReferenceProps = { sell: SellFormState; variant?: 'full' | 'compact' }

/** The market reference for the price of the chosen card. The form stores it for the price step. */
export function CardReference({ sell: { form, change }, variant }: CardReferenceProps) {
  return (
    <MarketReferenceCard
      game={form.game}
      cardId={form.card?.code ?? null}
      variantKey={form.card?.variantKey}
      enabled={form.isReferenceAttached}
      onEnabledChange={(isReferenceAttached) => change({ isReferenceAttached })}
      onReferenceChange={(reference) => change({ reference })}
      variant={variant}
    />
  )
}
