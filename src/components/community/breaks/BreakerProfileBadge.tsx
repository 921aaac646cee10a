/*
 * Shows a small pill next to a member's name if they are an approved breaker, in solid gold with a
 * check when they are also verified. It looks up the access row itself from the user id, so
 * callers don't need to know the member's standing.
 */
import { useQuery } from '@tanstack/react-query'
import { BadgeCheckIcon, RadioIcon } from 'lucide-react'
import { cn } from '@/lib/base/cn'
import { breakerBadgeQuery } from '@/lib/community/breaks/break-queries'

/**
 * The keys double as the allowed values of the size prop, so a size added here can be used at
 * once.
 */
const SIZES = {
  xs: 'gap-0.5 px-1.5 py-px text-[0.625rem] [&_svg]:size-2.5',
  sm: 'gap-1 px-2 py-0.5 text-2xs [&_svg]:size-3',
  md: 'gap-1.5 px-2.5 py-1 text-xs [&_svg]:size-3.5',
}

type BreakerProfileBadgeProps = { userId?: string; size?: keyof typeof SIZES; className?: string }

/** Marks an approved breaker. Renders nothing for other members. */
export function BreakerProfileBadge({ userId, size = 'sm', className }: BreakerProfileBadgeProps) {
  // The hook has to run before the return below, even when userId is undefined.
  const { data: access } = useQuery(breakerBadgeQuery(userId))
  // Covers loading and failure as well as members without access, so the badge appears late rather
  // than showing a state it may have to take back.
  if (!access) return null
  return (
    <span
      title={
        access.verified ? 'Verified Breaker — vetted and trusted by Holvane' : 'Approved Holvane Breaker'
      }
      className={cn(
        'inline-flex shrink-0 items-center whitespace-nowrap rounded-full font-bold font-sans',
        access.verified ? 'bg-gold text-on-gold' : 'bg-ground text-gold inset-ring inset-ring-gold/55',
        SIZES[size],
        className,
      )}
    >
      {access.verified ? <BadgeCheckIcon aria-hidden /> : <RadioIcon aria-hidden />}
      {access.verified ? 'Verified Breaker' : 'Breaker'}
    </span>
  )
}
