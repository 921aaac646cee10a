import { cn } from '@/lib/base/cn'
import { formatDateTime, formatShortDate } from '@/lib/base/format-date'

type LocalTimeProps = { at: string; dateOnly?: boolean; className?: string }

export function LocalTime({ at, dateOnly = false, className }: LocalTimeProps) {
  return (
    <time dateTime={at} className={cn('whitespace-nowrap', className)}>
      {dateOnly ? formatShortDate(at) : formatDateTime(at)}
    </time>
  )
}
