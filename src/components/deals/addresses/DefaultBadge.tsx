/*
 * Draws a gold star badge for the address that is the default.
 */
import { StarIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'

export function DefaultBadge() {
  return (
    <Badge tone="gold">
      <StarIcon aria-hidden className="fill-current" />
      Default
    </Badge>
  )
}
