/*
 * Tells the visitor that no such breaker exists and offers the way back to the breaks feed.
 */
import { Link } from '@tanstack/react-router'
import { RadioIcon } from 'lucide-react'
import { EmptyState } from '@/components/ui/empty-state'

export function BreakerNotFound() {
  return (
    <EmptyState icon={RadioIcon} title="Breaker not found">
      <Link to="/breaks" className="link">
        Back to Breaks
      </Link>
    </EmptyState>
  )
}
