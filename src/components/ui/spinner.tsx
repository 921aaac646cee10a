import { LoaderCircleIcon } from 'lucide-react'
import { cn } from '@/lib/base/cn'

/** Alone on a page it needs a `label`. A busy control already tells screen readers that it is busy. */
export function Spinner({ label, className }: { label?: string; className?: string }) {
  const icon = <LoaderCircleIcon aria-hidden className={cn('size-5 animate-spin', className)} />
  if (!label) return icon
  return (
    <span role="status" className="inline-flex items-center gap-2 text-ink-soft">
      {icon}
      {label}
    </span>
  )
}
