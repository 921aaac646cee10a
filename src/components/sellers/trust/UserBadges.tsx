/*
 * Shows a member's first few badges in a row and, when there are more than `max`, a button that
 * opens the full list in a dialog. One query feeds both, so opening the dialog fetches nothing
 * more here.
 */
import { useQuery } from '@tanstack/react-query'
import { Badge } from '@/components/ui/badge'
import { Dialog, DialogBody, DialogContent, DialogTrigger } from '@/components/ui/dialog'
import { type UserBadge, userBadgesQuery } from '@/lib/sellers/trust/trust-queries'
import { findBadgeClass, findBadgeIcon } from './trust-meta'

type UserBadgesProps = {
  userId: string
  /** Shows the icons without names. */
  compact?: boolean
  /**
   * How many badges the row shows before the button; 2 if compact, otherwise 3.
   */
  max?: number
}

/** A member's newest badges. A button such as "+2" lists all of them. */
export function UserBadges({ userId, compact = false, max = compact ? 2 : 3 }: UserBadgesProps) {
  const { data: awards = [] } = useQuery(userBadgesQuery(userId))
  // Keeps the query's order, which decides the badges that `slice` leaves in the row.
  const badges = awards.map(({ definition }) => definition)
  if (badges.length === 0) return null
  // With five badges and a `max` of 3, the row shows three and the button reads "+2"; with exactly
  // three there is no button.
  return (
    <div className="flex flex-wrap items-center gap-1.5">
      {badges.slice(0, max).map(({ code, name, description, icon, tier }) => {
        // The capital letter matters: JSX would take a lowercase name for an HTML element.
        const Icon = findBadgeIcon(icon)
        // In compact form the name is only hidden visually, so screen readers still get it. The
        // tooltip falls back to the name when the description is null.
        return (
          <Badge key={code} title={description ?? name} className={findBadgeClass(tier)}>
            <Icon aria-hidden />
            <span className={compact ? 'sr-only' : undefined}>{name}</span>
          </Badge>
        )
      })}
      {badges.length > max && <AllBadges badges={badges} hiddenCount={badges.length - max} />}
    </div>
  )
}

/**
 * Lists all the badges, including those already in the row, and spells out the descriptions that
 * the row has only as tooltips. `hiddenCount` is used only for the button's text.
 */
function AllBadges({ badges, hiddenCount }: { badges: UserBadge['definition'][]; hiddenCount: number }) {
  return (
    <Dialog>
      <DialogTrigger className="touch-target rounded-full bg-gold/13 px-2 py-0.5 font-semibold text-2xs text-gold-light">
        +{hiddenCount}
        <span className="sr-only"> more: show all badges</span>
      </DialogTrigger>
      <DialogContent title="Trust badges">
        <DialogBody>
          <ul className="grid gap-4">
            {badges.map(({ code, name, description, icon }) => {
              const Icon = findBadgeIcon(icon)
              return (
                <li key={code} className="flex items-center gap-3">
                  <span className="grid size-10 shrink-0 place-items-center rounded-full bg-gold/16 text-gold-light">
                    <Icon aria-hidden className="size-5" />
                  </span>
                  <div>
                    <p className="font-semibold">{name}</p>
                    {description && <p className="text-ink-soft text-sm">{description}</p>}
                  </div>
                </li>
              )
            })}
          </ul>
        </DialogBody>
      </DialogContent>
    </Dialog>
  )
}
