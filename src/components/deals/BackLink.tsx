import { Link } from '@tanstack/react-router'
import { ChevronLeftIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'

/** Leads to a fixed page, since these pages are mostly opened from a notification. */
export function BackLink({ to }: { to: '/' | '/profile' }) {
  return (
    <Button size="sm" variant="quiet" asChild className="-ml-2 justify-self-start pl-1.5">
      <Link to={to}>
        <ChevronLeftIcon aria-hidden />
        Back
      </Link>
    </Button>
  )
}
