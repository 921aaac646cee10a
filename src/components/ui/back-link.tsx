import { Link, type LinkProps } from '@tanstack/react-router'
import { ArrowLeftIcon } from 'lucide-react'

/**
 * Always links to the same page, not to the previous one: visitors may come from a shared link or a
 * notification.
 */
export function BackLink({ to, children }: { to: LinkProps['to']; children: string }) {
  return (
    <Link
      to={to}
      activeOptions={{ exact: true }}
      className="-my-2 flex h-11 w-fit items-center gap-1.5 rounded-sm text-ink-soft text-md hover:text-ink"
    >
      <ArrowLeftIcon aria-hidden className="size-4.5" />
      {children}
    </Link>
  )
}
