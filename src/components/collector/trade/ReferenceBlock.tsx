/*
 * Shows the pricing part of one trade item: what the reference lookup found, a low and a high
 * estimate to fill in, and a sentence naming the source in use. The parent owns the item; edits
 * leave as partial values through `onChange` and come back as a new `item` prop. Typing in either
 * input turns `manualOverride` on, and the clear button resets that flag together with both
 * amounts. Admins also see the resolver's details once the item has a reference.
 */
import { TriangleAlertIcon } from 'lucide-react'
import { AmountInput } from '@/components/ui/amount-input'
import { Badge } from '@/components/ui/badge'
import { Field } from '@/components/ui/field'
import { Spinner } from '@/components/ui/spinner'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { formatJpy } from '@/lib/catalogue/cards/external-price'
import type { ItemEditing, TradeItem } from '@/lib/collector/trade/trade-item'
import type { TradeReference } from '@/lib/collector/trade/trade-reference'
import { itemEstimate } from '@/lib/collector/trade/valuation'

export function ReferenceBlock({ item, onChange }: ItemEditing) {
  const { isAdmin } = useAuth()
  // The reference figure is only a placeholder, so it is never stored as a manual amount by being
  // shown; a missing one appears as 0. Minus signs are stripped before storing, so "-1500" becomes
  // "1500". An edit that empties the input still sets the override.
  const estimateInput = (key: 'manualLow' | 'manualHigh', reference?: number | null) => (
    <AmountInput
      placeholder={String(reference ?? 0)}
      value={item[key]}
      onChange={(event) => onChange({ [key]: event.target.value.replaceAll('-', ''), manualOverride: true })}
    />
  )
  return (
    <>
      <div aria-live="polite" className="flex flex-wrap items-center gap-1.5 text-ink-soft text-sm">
        {item.refLoading ? <Spinner label="Checking reference…" /> : <ReferenceTags reference={item.ref} />}
      </div>
      <div className="grid grid-cols-2 gap-3">
        <Field label="Low estimate (₱)">{estimateInput('manualLow', item.ref?.lowPhp)}</Field>
        <Field label="High estimate (₱)">{estimateInput('manualHigh', item.ref?.highPhp)}</Field>
      </div>
      <div className="flex items-center justify-between gap-3 text-sm">
        <p className="text-ink-faint">{describeEstimate(item)}</p>
        {item.manualOverride && (
          <button
            type="button"
            className="link shrink-0"
            onClick={() => onChange({ manualOverride: false, manualLow: '', manualHigh: '' })}
          >
            Clear override
          </button>
        )}
      </div>
      {isAdmin && item.ref && <ResolverDebug item={item} reference={item.ref} />}
    </>
  )
}

function describeEstimate(item: TradeItem): string {
  // The wording follows the source that the valuation picked, so the text can't disagree with the
  // computed estimate.
  const { source } = itemEstimate(item)
  if (source === 'reference') return 'Using source reference.'
  if (source === 'none') return 'Enter low/high to compute this item.'
  // An override needs something to override: without an available reference, typed amounts are
  // called a plain manual estimate even though the flag is set.
  return item.manualOverride && item.ref?.referenceAvailable ? 'Manual override active.' : 'Manual estimate.'
}

function ReferenceTags({ reference }: { reference: TradeReference | null }) {
  // Covers both a null reference and one marked unavailable. Only the second can add its reason
  // after the badge.
  if (!reference?.referenceAvailable) {
    return (
      <>
        <Badge tone="warn">
          <TriangleAlertIcon aria-hidden />
          Manual estimate required
        </Badge>
        {reference?.reasonIfUnavailable}
      </>
    )
  }
  // The amount is compared with null so that 0 is still shown. For example, 12.5 in USD with a
  // rate of 56.1 reads "$12.50 × 56.1000"; without a rate the factor is left out.
  const { sourceAmount, currency, fxRate } = reference
  return (
    <>
      <Badge tone="good">{reference.referenceSourceLabel}</Badge>
      {sourceAmount !== null && currency && (
        <Badge>
          {currency === 'USD' ? `$${sourceAmount.toFixed(2)}` : formatJpy(sourceAmount)}
          {fxRate ? ` × ${fxRate.toFixed(4)}` : ''}
        </Badge>
      )}
      <Badge>Holvane Sales: {reference.localSalesCount || 'none'}</Badge>
      <Badge>Active Listings: {reference.activeListingsCount || 'none'}</Badge>
    </>
  )
}

function ResolverDebug({
  item,
  reference: { ruleApplied, debug },
}: {
  item: TradeItem
  reference: TradeReference
}) {
  return (
    <div className="wrap-anywhere rounded-md border border-line border-dashed p-2.5 font-mono text-2xs text-ink-soft">
      <p className="font-semibold">Resolver debug (admin)</p>
      <p>{`game=${item.game} · lang=${item.language} · format=${item.format}`}</p>
      <p>{`cardId=${item.card?.card_id ?? '—'} · variantKey=${item.card?.variant_key ?? '—'}`}</p>
      <p>{`rule=${ruleApplied}`}</p>
      <p>{`matched table=${debug.matchedTable ?? '—'} · row=${debug.matchedRowId ?? '—'}`}</p>
      <p>{`matched variant=${debug.matchedVariantKey ?? '—'}`}</p>
      <p>{`reason=${debug.reason}`}</p>
    </div>
  )
}
