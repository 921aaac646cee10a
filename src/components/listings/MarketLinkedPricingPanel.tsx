import { ChartLineIcon } from 'lucide-react'
import { type ReactNode, useEffect, useEffectEvent, useId } from 'react'
import { AmountInput } from '@/components/ui/amount-input'
import { Collapsible } from '@/components/ui/collapsible'
import { Field } from '@/components/ui/field'
import { Panel } from '@/components/ui/panel'
import { formatPrice } from '@/lib/base/format-price'
import { readPositive } from '@/lib/catalogue/cards/external-price'
import { formatSourceAmount, type MarketReference } from '@/lib/catalogue/market-reference/market-reference'
import {
  computeMarketLinkedPrice,
  type MarketLinkedEligibility,
  type PricingMode,
  type UpdateMode,
} from '@/lib/listings/market-linked-pricing'
import { PercentageField } from './PercentageField'
import { ModeButton, UpdateModeOption } from './PricingTile'

type MarketLinkedPricingPanelProps = {
  mode: PricingMode
  onModeChange: (mode: PricingMode) => void
  eligibility: MarketLinkedEligibility
  reference: MarketReference | null
  percentage: number
  onPercentageChange: (percentage: number) => void
  minFloor: string
  onMinFloorChange: (minFloor: string) => void
  maxCeiling: string
  onMaxCeilingChange: (maxCeiling: string) => void
  /** Called with the linked price in whole pesos, or `null` while it can't be calculated. */
  onComputedChange?: (price: number | null) => void
  updateMode?: UpdateMode
  onUpdateModeChange?: (mode: UpdateMode) => void
}

/** Lets a seller choose between a price of their own and one that follows the market. */
export function MarketLinkedPricingPanel(panel: MarketLinkedPricingPanelProps) {
  const { mode, onModeChange, eligibility, reference, onComputedChange } = panel
  const isLinked = mode === 'market_linked'
  const price = computeMarketLinkedPrice({ ...panel, referencePhp: reference?.php })

  const report = useEffectEvent((price: number | null) => onComputedChange?.(price))
  useEffect(() => {
    if (isLinked) report(price)
  }, [isLinked, price])

  return (
    <div className="grid grid-cols-1 gap-4">
      <Choice title="Pricing mode">
        <div className="grid grid-cols-1 gap-2.5 sm:grid-cols-2">
          <ModeButton
            active={!isLinked}
            onClick={() => onModeChange('fixed')}
            title="Fixed Price"
            desc="You set the exact price"
            icon="₱"
          />
          <ModeButton
            active={isLinked}
            disabled={!eligibility.eligible}
            onClick={() => onModeChange('market_linked')}
            title="Market-Linked"
            badge="Beta"
            desc={eligibility.eligible ? 'Follow Holvane Market Reference' : 'Unavailable'}
            icon={<ChartLineIcon />}
          />
        </div>
        <p className="mt-2 text-ink-faint text-sm">
          Automatically calculate your listing price from Holvane Market Reference using the percentage and
          limits you set. This feature is currently in Beta and only supports selected games/languages with
          reliable reference data.
        </p>
      </Choice>
      {!eligibility.eligible && <Unavailable isLinked={isLinked} reason={eligibility.reason} />}
      {isLinked && eligibility.eligible && reference && (
        <LinkedPriceFields panel={panel} reference={reference} price={price} />
      )}
    </div>
  )
}

function Unavailable({ isLinked, reason }: { isLinked: boolean; reason: string | null }) {
  if (!isLinked) {
    return (
      <p className="text-ink-soft text-sm">
        Market-Linked Pricing isn't available for this listing. Currently supported for Pokémon EN, One Piece
        JP, Gundam JP, Riftbound EN, and Lorcana EN with reliable Holvane Market Reference data.
      </p>
    )
  }
  return (
    <Panel className="grid gap-1 text-sm">
      <p className="font-semibold">Market-Linked Pricing is not available for this item yet.</p>
      <p className="text-ink-soft">
        Currently supported for Pokémon EN, One Piece JP, Gundam JP, Riftbound EN, and Lorcana EN listings
        with reliable Holvane Market Reference data.
      </p>
      <p className="text-ink-soft italic">{reason}</p>
    </Panel>
  )
}

type LinkedPriceFieldsProps = {
  panel: MarketLinkedPricingPanelProps
  reference: MarketReference
  price: number | null
}

function LinkedPriceFields({ panel, reference, price }: LinkedPriceFieldsProps) {
  const { percentage, minFloor, maxCeiling, updateMode = 'compute_on_edit', onUpdateModeChange } = panel
  const isLive = updateMode === 'live_auto_update'
  const hasFloor = readPositive(minFloor) !== null
  return (
    <>
      <Choice title="Update behavior">
        <div className="grid grid-cols-1 gap-2.5">
          <UpdateModeOption
            active={!isLive}
            onClick={() => onUpdateModeChange?.('compute_on_edit')}
            title="Compute when I list/edit"
            desc="Holvane calculates the price now and saves it as your listing price. It will not change automatically after posting."
            icon="₱"
          />
          <UpdateModeOption
            active={isLive}
            onClick={() => onUpdateModeChange?.('live_auto_update')}
            title="Auto-update live price"
            badge="Live"
            desc="Holvane can update this listing's live price when the Holvane Market Reference changes, based on your percentage, floor, and ceiling."
            icon={<ChartLineIcon />}
          />
        </div>
        {isLive && hasFloor && (
          <p role="status" className="mt-2 flex items-center gap-2 text-good text-sm">
            <span aria-hidden className="size-2 rounded-full bg-good" />
            Live auto-update: On
          </p>
        )}
      </Choice>
      <PercentageField value={percentage} onChange={panel.onPercentageChange} />
      <div className="grid grid-cols-2 gap-3">
        <Field
          label={<>Minimum price floor {isLive && <span className="text-bad">*</span>}</>}
          required={isLive}
          error={isLive && !hasFloor && 'Minimum price floor is required for live auto-update.'}
          hint={(!isLive || hasFloor) && "Holvane won't price below this."}
        >
          <PesoInput placeholder="0" value={minFloor} onChange={panel.onMinFloorChange} />
        </Field>
        <Field
          label={
            <>
              Max ceiling <span className="font-normal text-ink-faint">(optional)</span>
            </>
          }
          hint="Holvane won't price above this."
        >
          <PesoInput placeholder="—" value={maxCeiling} onChange={panel.onMaxCeilingChange} />
        </Field>
      </div>
      <FinalPrice price={price} percentage={percentage} isLive={isLive} />
      <p className="text-ink-faint text-sm">
        Market references are estimates, not guaranteed selling prices. Condition, demand, liquidity, and
        local buyer interest may affect the final sale price.
      </p>
      <ReferenceDetails reference={reference} sourceBasis={panel.eligibility.sourceBasis} />
    </>
  )
}

function Choice({ title, children }: { title: string; children: ReactNode }) {
  const titleId = useId()
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset's legend takes no part in the layout around it
    <div role="group" aria-labelledby={titleId}>
      <p id={titleId} className="mb-1.5 font-semibold text-sm">
        {title}
      </p>
      {children}
    </div>
  )
}

type PesoInputProps = { value: string; onChange: (value: string) => void; placeholder: string }

function PesoInput({ value, onChange, placeholder }: PesoInputProps) {
  return (
    <AmountInput
      leading="₱"
      placeholder={placeholder}
      value={value}
      onChange={(event) => onChange(event.target.value)}
    />
  )
}

type FinalPriceProps = { price: number | null; percentage: number; isLive: boolean }

function FinalPrice({ price, percentage, isLive }: FinalPriceProps) {
  return (
    <Panel className="text-sm">
      <p className="font-semibold">Final listing price</p>
      <p aria-live="polite" className="font-bold text-2xl text-gold">
        {price === null ? '—' : formatPrice(price)}
      </p>
      <p className="text-ink-soft">{percentage}% of Holvane Market Reference</p>
      <p className="mt-2 text-ink-soft">
        {isLive
          ? 'Your live listing price will update when Holvane Market Reference changes, subject to your floor and ceiling. Auto-updates will never go below your floor or above your ceiling.'
          : 'This price is computed now. It will not automatically change after posting.'}
      </p>
      <p className="mt-1 text-ink-faint">To manually set a price, switch to Fixed Price.</p>
    </Panel>
  )
}

type ReferenceDetailsProps = { reference: MarketReference; sourceBasis: string | null }

function ReferenceDetails({ reference, sourceBasis }: ReferenceDetailsProps) {
  const nativeAmount = formatSourceAmount(reference.source_amount, reference.source_currency)
  return (
    <Collapsible title="Reference details" className="text-sm">
      <div className="grid gap-1 text-ink-soft">
        {sourceBasis && <p>Source basis: {sourceBasis}</p>}
        {reference.source_currency && <p>Converted to PHP using Holvane exchange-rate logic.</p>}
        {nativeAmount && <p>Native amount: {nativeAmount}</p>}
        <p className="text-ink-faint">
          Live auto-update only runs for listings with an exact, reliable Holvane Market Reference match. For
          One Piece and Gundam variants, the exact variant reference is required.
        </p>
      </div>
    </Collapsible>
  )
}
