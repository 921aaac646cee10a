import { Link } from '@tanstack/react-router'
import { ShieldAlertIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'

/** Tells unverified members why they can't take part, with a link to get verified. */
export function VerificationNotice({ title, children }: { title: string; children: string }) {
  return (
    <div className="flex gap-2.5 rounded-md bg-warn/10 p-3.5 text-md">
      <ShieldAlertIcon aria-hidden className="size-5 shrink-0 text-warn" />
      <div>
        <p className="font-semibold">{title}</p>
        <p className="mt-1 text-ink-soft">{children}</p>
        <Button asChild variant="ghost" size="sm" className="mt-3">
          <Link to="/profile">Get Verified</Link>
        </Button>
      </div>
    </div>
  )
}
