import { ChevronDownIcon } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import { cn } from '@/lib/base/cn'

type CollapsibleProps = Omit<ComponentProps<'details'>, 'title'> & {
  title: ReactNode
  /** At the end of the title's line, such as a count. */
  aside?: ReactNode
}

/** Closed by default; `open` opens it. The browser's find-in-page opens it, too. */
export function Collapsible({ title, aside, className, children, ...props }: CollapsibleProps) {
  return (
    <details className={cn('group/collapsible', className)} {...props}>
      <summary className="flex min-h-11 cursor-pointer list-none items-center gap-3 rounded-sm font-semibold [&::-webkit-details-marker]:hidden">
        <span className="min-w-0 flex-1">{title}</span>
        {aside && <span className="font-normal text-ink-soft text-sm">{aside}</span>}
        <ChevronDownIcon
          aria-hidden
          className="size-5 shrink-0 text-ink-soft transition-[rotate] duration-150 group-open/collapsible:rotate-180"
        />
      </summary>
      <div className="pt-1 pb-2">{children}</div>
    </details>
  )
}
