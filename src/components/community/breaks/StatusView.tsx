/*
 * Shows a member the state of their breaker application and offers the step that fits it. The
 * status picks an entry of CARDS, which supplies the icon, colour, text and withdraw label, while
 * the link to go live depends on the status itself. Withdrawing asks for confirmation, runs a
 * mutation and then hands over to the parent through onReapply.
 */
import { useMutation } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { BadgeCheckIcon, CircleXIcon, ClockIcon, type LucideIcon, TriangleAlertIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { Panel } from '@/components/ui/panel'
import { toast } from '@/lib/base/toast'
import { type BreakerApplication, withdrawApplication } from '@/lib/community/breaks/break-queries'
import { spellOut } from '@/lib/community/breaks/break-terms'

type StatusCard = {
  icon: LucideIcon
  tint: string
  title: string
  /**
   * Shown when showsNotes is unset or there are no notes. A rejected application with the notes
   * "Blurry photo" shows those, while one with empty notes shows this text.
   */
  text: string
  /** Shows the notes of staff instead of the text, if there are any. */
  showsNotes?: boolean
  /**
   * Its presence decides whether the withdraw button is rendered, so approved and suspended, which
   * leave it out, offer no withdrawal.
   */
  withdrawLabel?: string
}

/**
 * Keyed by plain strings, so the compiler doesn't report a status that lacks a card. StatusView
 * has a fallback for that case.
 */
const CARDS: Record<string, StatusCard> = {
  pending: {
    icon: ClockIcon,
    tint: 'text-warn',
    title: 'Pending Review',
    text: "Thanks for applying! Our team is reviewing your submission. We'll notify you once a decision is made.",
    withdrawLabel: 'Withdraw application',
  },
  approved: {
    icon: BadgeCheckIcon,
    tint: 'text-gold',
    title: "You're an Approved Breaker",
    text: 'Welcome to Holvane Breaks. You can now go live and appear in the Breaks feed.',
  },
  rejected: {
    icon: CircleXIcon,
    tint: 'text-bad',
    title: 'Application Not Approved',
    text: "Your application wasn't approved at this time. You can withdraw and reapply later.",
    showsNotes: true,
    withdrawLabel: 'Withdraw & reapply',
  },
  suspended: {
    icon: TriangleAlertIcon,
    tint: 'text-bad',
    title: 'Breaker Access Suspended',
    text: 'Your breaker access is currently suspended. Contact Holvane support for details.',
    showsNotes: true,
  },
}

/** The status of a member's application, and what they can do next. */
export function StatusView({ app, onReapply }: { app: BreakerApplication; onReapply: () => unknown }) {
  // A status without an entry gets a neutral card titled with the status itself, as worded by
  // spellOut. It has no withdraw label and therefore no withdraw button.
  const card: StatusCard = CARDS[app.status] ?? {
    icon: ClockIcon,
    tint: '',
    title: spellOut(app.status),
    text: '',
  }
  // After a success the toast comes first, then onReapply; after an error only onReapply runs. Its
  // result is returned from onSettled, so if that is a promise, the mutation stays pending and the
  // button busy until it settles.
  const withdrawal = useMutation({
    mutationFn: () => withdrawApplication(app.id),
    onSuccess: () => toast.success('Application withdrawn'),
    // Refetches after errors, too: staff may have decided in the meantime.
    onSettled: () => onReapply(),
  })
  return (
    <Panel className="mx-auto grid w-full max-w-lg grid-cols-1 gap-4 px-5 py-6">
      <div className="grid grid-cols-1 justify-items-center gap-2 text-center">
        <card.icon aria-hidden className={`size-10 ${card.tint}`} strokeWidth={1.75} />
        <h1 className="text-xl">{card.title}</h1>
        <p className="max-w-full text-pretty text-ink-soft">
          {(card.showsNotes && app.review_notes) || card.text}
        </p>
      </div>
      <DefinitionList className="border-line border-t pt-4">
        <Definition term="Breaker name">{app.breaker_name}</Definition>
        <Definition term="Platform">{spellOut(app.platform)}</Definition>
        <Definition term="Games">{app.games.map(spellOut).join(', ') || '—'}</Definition>
      </DefinitionList>
      {app.status === 'approved' && (
        <Button asChild variant="main">
          <Link to="/breaks/new">Go Live</Link>
        </Button>
      )}
      {card.withdrawLabel && (
        <Button
          busy={withdrawal.isPending}
          onClick={() => window.confirm('Withdraw this application and start over?') && withdrawal.mutate()}
        >
          {card.withdrawLabel}
        </Button>
      )}
    </Panel>
  )
}
