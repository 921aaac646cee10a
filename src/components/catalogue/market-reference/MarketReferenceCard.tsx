import { useQuery } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef } from 'react'
import { Panel } from '@/components/ui/panel'
import { Spinner } from '@/components/ui/spinner'
import { Switch } from '@/components/ui/switch'
import { formatVariantLabel } from '@/lib/catalogue/cards/price-labels'
import {
  formatPhpEstimate,
  formatSourceAmount,
  hasUsableReference,
  type MarketReference,
  REFERENCE_GAMES,
} from '@/lib/catalogue/market-reference/market-reference'
import { marketReferenceQuery } from '@/lib/catalogue/market-reference/market-reference-query'

type MarketReferenceCardProps = {
  game: string
  cardId: string | null
  /** The print of the card. Its format differs by game. */
  variantKey?: string | null
  /** Whether the reference is attached to the listing. */
  enabled: boolean
  onEnabledChange: (enabled: boolean) => void
  /** Called with the reference while it is attached, otherwise with `null`. */
  onReferenceChange?: (reference: MarketReference | null) => void
  variant?: 'full' | 'compact'
}

/** The market reference for the price of the chosen card, which sellers can attach to their listing. */
export function MarketReferenceCard({
  game: gameName,
  cardId,
  variantKey = null,
  enabled,
  onEnabledChange,
  onReferenceChange,
  variant = 'full',
}: MarketReferenceCardProps) {
  const game = REFERENCE_GAMES.find((name) => name === gameName)
  const request = game && cardId ? { game, cardId, variantKey: variantKey || null } : null
  const { data, isPending, isError } = useQuery(marketReferenceQuery(request))
  const reference = data && hasUsableReference(data) ? data : null

  // When a card's reference first loads, it is attached automatically if it is usable. After that, the seller
  // decides. If it is cached on mount, the seller has returned from another step, and their decision stays.
  const decidedFor = useRef(data ? cardId : null)
  const decide = useEffectEvent(onEnabledChange)
  useEffect(() => {
    if (!cardId) decidedFor.current = null
    else if (data && decidedFor.current !== cardId) {
      decidedFor.current = cardId
      decide(hasUsableReference(data))
    }
  }, [cardId, data])

  const kept = enabled ? reference : null
  const report = useEffectEvent((reference: MarketReference | null) => onReferenceChange?.(reference))
  useEffect(() => report(kept), [kept])

  if (!request || (variant === 'compact' && !reference)) return null
  return (
    <Panel className="text-sm">
      <p className="flex items-center gap-2 font-semibold">
        Holvane Market Reference
        {isPending && !isError && <Spinner className="size-4" />}
      </p>
      {variant === 'compact' && reference && <CompactPrice reference={reference} />}
      {variant === 'full' && reference && (
        <>
          <FullPrice reference={reference} />
          <Switch
            className="mt-2"
            label="Attach Holvane Market Reference to this listing"
            checked={enabled}
            onChange={(event) => onEnabledChange(event.target.checked)}
          />
        </>
      )}
      {!reference && (isError || !isPending) && (
        <p className="mt-1 text-ink-soft">No Holvane market reference yet</p>
      )}
    </Panel>
  )
}

const NOTICE = 'Reference only. Actual PH selling prices may vary.'

function CompactPrice({ reference }: { reference: MarketReference }) {
  const source = formatSourceAmount(reference.source_amount, reference.source_currency)
  return (
    <>
      <p className="mt-1 flex flex-wrap items-baseline gap-x-2">
        <span className="font-bold text-lg">{formatPhpEstimate(reference.php) ?? 'No PHP estimate'}</span>
        {source && <span className="text-ink-soft">{source}</span>}
      </p>
      <p className="mt-1 text-ink-faint">{NOTICE}</p>
    </>
  )
}

function FullPrice({ reference }: { reference: MarketReference }) {
  const source = formatSourceAmount(reference.source_amount, reference.source_currency)
  const print = [describeVariant(reference), reference.condition].filter(Boolean).join(' · ')
  return (
    <>
      <p className="mt-1">
        <span className="font-bold text-2xl">{formatPhpEstimate(reference.php) ?? '—'}</span>{' '}
        <span className="text-ink-soft">estimate</span>
      </p>
      {source && <p className="text-ink-soft">Source reference: {source}</p>}
      {print && <p className="text-ink-soft">{print}</p>}
      <p className="mt-1 text-ink-faint">{NOTICE}</p>
    </>
  )
}

/**
 * Returns the label of the variant. The shop's rarity sections, such as "P-SR", are codes and stay as they
 * are.
 */
function describeVariant({ game, variant }: MarketReference): string | null {
  return variant && game !== 'one_piece' && game !== 'gundam' ? formatVariantLabel(variant) : variant
}
