/*
 * Reads a deal from the viewer's side and shows one pill for them and one for the other party.
 */
import { CheckIcon, ClockIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { type Deal, readCompletion } from '@/lib/deals/lifecycle/deal-states'

/** Shows which party has confirmed that a delivered deal is complete. Both have to. */
export function DealCompletionPanel({ deal, userId }: { deal: Deal; userId: string }) {
  // In other states the panel disappears, so callers can render it without checking the state.
  if (deal.state !== 'delivered') return null
  // Turns the deal's confirmations into "own" and "other" for this user. If only the viewer has
  // confirmed, their pill is checked, the other shows a clock, and the waiting text names the
  // other role.
  const { isOwnDone, isOtherDone, otherRole } = readCompletion(deal, userId)
  return (
    <p className="flex flex-wrap items-center gap-2 text-xs">
      <span className="font-semibold">Completion</span>
      <Pill label="You" done={isOwnDone} />
      <Pill label={otherRole} done={isOtherDone} />
      {isOwnDone && !isOtherDone && <span className="text-ink-soft">Waiting for {otherRole}…</span>}
    </p>
  )
}

/**
 * The icon carries a label, since otherwise only the picture and colour would tell the two states
 * apart.
 */
function Pill({ label, done }: { label: string; done: boolean }) {
  const Icon = done ? CheckIcon : ClockIcon
  return (
    <Badge tone={done ? 'good' : 'neutral'} className="capitalize">
      <Icon role="img" aria-label={done ? 'Confirmed' : 'Pending'} />
      {label}
    </Badge>
  )
}
