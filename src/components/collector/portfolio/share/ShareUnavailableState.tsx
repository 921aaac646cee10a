import { Link } from '@tanstack/react-router'
import { Button } from '@/components/ui/button'

/** The default text is the same for every cause, so that visitors don't learn whether a link ever existed. */
export function ShareUnavailableState({
  message = 'This link may be expired, disabled, or temporarily unavailable.',
}: {
  message?: string
}) {
  return (
    <div className="grid justify-items-center gap-3 py-16 text-center">
      <h1>Shared portfolio unavailable</h1>
      <p className="text-ink-soft">{message}</p>
      <Button variant="ghost" asChild>
        <Link to="/">Go to Holvane</Link>
      </Button>
    </div>
  )
}
