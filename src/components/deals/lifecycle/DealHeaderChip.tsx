import { useQueryClient } from '@tanstack/react-query'
import { ChevronDownIcon, ChevronUpIcon, ReceiptTextIcon } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { cn } from '@/lib/base/cn'
import { formatPrice } from '@/lib/base/format-price'
import { hasPhoneScreen } from '@/lib/base/use-is-mobile'
import { DEAL_KEY, type ThreadDeal } from '@/lib/deals/lifecycle/deal-queries'
import { compactSummary, describeState } from '@/lib/deals/lifecycle/deal-states'
import { DealCompletionPanel } from './DealCompletionPanel'
import { DealLifecycleBar } from './DealLifecycleBar'
import { DealTimeline } from './DealTimeline'

type DealHeaderChipProps = {
  deal: ThreadDeal
  userId: string
  /** The title of the deal's listing, unless the chat shows it already. */
  title: string | null | undefined
}

/**
 * The deal's state, which expands to its steps and timeline. Only works in the browser, since it
 * reads `window`.
 */
export function DealHeaderChip({ deal, userId, title }: DealHeaderChipProps) {
  const [isOpen, setIsOpen] = useState(() => !hasPhoneScreen())
  const queryClient = useQueryClient()
  const summary = compactSummary(deal, userId)
  const Chevron = isOpen ? ChevronUpIcon : ChevronDownIcon

  function toggle() {
    setIsOpen(!isOpen)
    // Refetches, since the other party may have taken a step.
    if (!isOpen) void queryClient.invalidateQueries({ queryKey: DEAL_KEY })
  }

  return (
    <section aria-label="Deal" className="border-line/60 border-b bg-surface">
      {title && <p className="-mb-1.5 truncate px-4 pt-2 text-ink-soft text-xs">{title}</p>}
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={toggle}
        className="flex min-h-11 w-full items-center gap-2 px-4 text-sm -outline-offset-2"
      >
        <ReceiptTextIcon aria-hidden className="size-4.5 shrink-0 text-ink-soft" />
        <DealStateBadge state={deal.state} />
        {Boolean(deal.agreed_price) && (
          <span className="price truncate">{formatPrice(deal.agreed_price)}</span>
        )}
        <span className="ml-auto flex items-center gap-0.5 font-semibold text-gold">
          {isOpen ? 'Hide' : 'Details'}
          <Chevron aria-hidden className="size-4" />
        </span>
      </button>
      {summary && (
        <p
          className={cn(
            '-mt-1.5 truncate pr-4 pb-2 pl-10.5 text-ink-soft text-xs',
            isOpen && 'max-sm:hidden',
          )}
        >
          {summary}
        </p>
      )}
      {isOpen && (
        <div className="grid grid-cols-1 gap-3 px-4 pt-1 pb-3">
          <DealLifecycleBar deal={deal} />
          <DealCompletionPanel deal={deal} userId={userId} />
          <DealTimeline events={deal.deal_events} />
        </div>
      )}
    </section>
  )
}

function DealStateBadge({ state }: { state: string }) {
  const { label, tone } = describeState(state)
  return (
    <Badge
      tone={tone}
      aria-live="polite"
      className={cn('shrink-0 uppercase tracking-wide', state === 'completed' && 'bg-good text-ground')}
    >
      {label}
    </Badge>
  )
}
