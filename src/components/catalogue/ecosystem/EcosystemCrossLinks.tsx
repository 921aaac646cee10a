import { Link } from '@tanstack/react-router'
import { ArrowUpRightIcon, type LucideIcon } from 'lucide-react'
import { Chip } from '@/components/ui/chip'
import { cn } from '@/lib/base/cn'

export type EcosystemCrossLink = {
  label: string
  icon?: LucideIcon
  to: string
  params?: Record<string, string>
  search?: Record<string, string | undefined>
}

/** Links to the other pages about the same card or deck. */
export function EcosystemCrossLinks({
  items,
  className,
}: {
  items: EcosystemCrossLink[]
  className?: string
}) {
  if (items.length === 0) return null
  return (
    <nav
      aria-label="Related ecosystem"
      className={cn('no-scrollbar -mx-4 flex snap-x scroll-px-4 gap-2 overflow-x-auto px-4 py-1', className)}
    >
      {items.map(({ label, icon: Icon, to, params, search }) => (
        <Chip key={`${label} ${to}`} asChild className="h-9 snap-start">
          <Link to={to} params={params} search={search as never}>
            {Icon && <Icon aria-hidden />}
            {label}
            <ArrowUpRightIcon aria-hidden className="text-ink-faint" />
          </Link>
        </Chip>
      ))}
    </nav>
  )
}
