import { BadgeCheckIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { cn } from '@/lib/base/cn'

/** Marks a member whose identity staff have checked. */
export function VerifiedBadge({ className }: { className?: string }) {
  return (
    <Badge tone="gold" className={cn('font-bold uppercase tracking-wider', className)}>
      <BadgeCheckIcon aria-hidden />
      Verified
    </Badge>
  )
}
