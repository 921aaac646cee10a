import { useEffect, useEffectEvent } from 'react'
import { MarketLinkedPricingPanel } from '@/components/listings/MarketLinkedPricingPanel'
import { PriceField } from '@/components/listings/PriceField'
import { resolveMarketLinkedEligibility } from '@/lib/listings/market-linked-pricing'
import { findReference, needsOfficialCard } from '@/lib/listings/sell/sell-form'
import type { SellFormState } from '@/lib/listings/sell/use-sell-form'
import { CardReference } from './CardReference'

export function PriceStep({ sell }: { sell: SellFormState }) {
  const { form, change } = sell
  const reference = findReference(form)
  const eligibility = resolveMarketLinkedEligibility({ ...form, ref: reference })
  const isLinked = form.pricingMode === 'market_linked'

  // The seller may have gone back and changed the item since its price was linked.
  const unlink = useEffectEvent(() => change({ pricingMode: 'fixed' }))
  const isStranded = isLinked && !eligibility.eligible
  useEffect(() => {
    if (isStranded) unlink()
  }, [isStranded])

  return (
    <div className="grid grid-cols-1 gap-4">
      {needsOfficialCard(form) && form.isReferenceAttached && <CardReference sell={sell} variant="compact" />}
      <MarketLinkedPricingPanel
        mode={form.pricingMode}
        onModeChange={(pricingMode) => change({ pricingMode })}
        eligibility={eligibility}
        reference={reference}
        percentage={form.percentage}
        onPercentageChange={(percentage) => change({ percentage })}
        minFloor={form.minFloor}
        onMinFloorChange={(minFloor) => change({ minFloor })}
        maxCeiling={form.maxCeiling}
        onMaxCeilingChange={(maxCeiling) => change({ maxCeiling })}
        onComputedChange={(price) => change({ price: price === null ? '' : String(price) })}
        updateMode={form.updateMode}
        onUpdateModeChange={(updateMode) => change({ updateMode })}
      />
      {isLinked ? (
        <p className="text-ink-soft">
          Your price follows Holvane Market Reference based on the percentage and limits you set.
        </p>
      ) : (
        <PriceField
          label="Price (PHP)"
          hint="Set the exact price buyers will see."
          value={form.price}
          onChange={(price) => change({ price })}
        />
      )}
    </div>
  )
}
