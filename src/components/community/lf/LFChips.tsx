/*
 * Turns the state of an LF post into a row of small badges. LFChips builds the full row and hands
 * the status to LFStatusBadge and the need flags to LFNeedBadges, which also stand alone where the
 * rest of the row is not wanted. Nothing here holds state, so the badges follow the props.
 */
import { CoinsIcon, FlameIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import type { LfPost } from '@/lib/community/lf/lf-post'

type LFChipsProps = { lf: LfPost; cashLabel: 'Cash' | 'Cash Ready'; isNew?: boolean }

export function LFChips({ lf, cashLabel, isNew = false }: LFChipsProps) {
  return (
    <div className="flex flex-wrap gap-1">
      <Badge tone="gold">LF</Badge>
      <LFStatusBadge status={lf.status} />
      <LFNeedBadges lf={lf} cashLabel={cashLabel} />
      {lf.bounty_active && <Badge tone="warn">Bounty</Badge>}
      {isNew && <Badge tone="info">New</Badge>}
    </div>
  )
}

/**
 * The status is a plain string, so an unforeseen value still renders: 'closed' is neither 'open'
 * nor 'found' and becomes a neutral CLOSED.
 */
export function LFStatusBadge({ status }: { status: string }) {
  return (
    <Badge tone={status === 'open' ? 'good' : status === 'found' ? 'gold' : 'neutral'}>
      {status.toUpperCase()}
    </Badge>
  )
}

type LFNeedBadgesProps = { lf: Pick<LfPost, 'urgent' | 'cash_ready'>; cashLabel?: string }

/** Badges for urgent posts and for buyers with cash, since sellers reply to those first. */
export function LFNeedBadges({ lf, cashLabel = 'Cash' }: LFNeedBadgesProps) {
  return (
    <>
      {lf.urgent && (
        <Badge tone="bad">
          <FlameIcon aria-hidden />
          Urgent
        </Badge>
      )}
      {lf.cash_ready && (
        <Badge tone="good">
          <CoinsIcon aria-hidden />
          {cashLabel}
        </Badge>
      )}
    </>
  )
}
