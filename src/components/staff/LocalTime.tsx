import { cn } from '@/lib/base/cn'

type LocalTimeProps = { at: string; dateOnly?: boolean; className?: string }

/** As the viewer's own browser writes it, so only for pages that the server does not draw. */
export function LocalTime({ at, dateOnly = false, className }: LocalTimeProps) {
  const time = new Date(at)
  return (
    <time dateTime={at} className={cn('whitespace-nowrap', className)}>
      {dateOnly ? time.toLocaleDateString() : time.toLocaleString()}
    </time>
  )
}
