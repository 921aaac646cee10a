import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { BackLink } from '@/components/ui/back-link'
import { Badge } from '@/components/ui/badge'

type ToolHeaderProps = {
  title: string
  icon?: LucideIcon
  badge?: string
  backLabel?: string
  children: ReactNode
}

/** The top of a tool's page: a link back to the hub, the tool's name, and a line on what it does. */
export function ToolHeader({
  title,
  icon: Icon,
  badge,
  backLabel = 'Trader Tools',
  children,
}: ToolHeaderProps) {
  return (
    <header className="mb-4">
      <div className="mb-2 flex items-center justify-between">
        <BackLink to="/tools">{backLabel}</BackLink>
        {badge && (
          <Badge tone="gold" className="uppercase tracking-wide">
            {badge}
          </Badge>
        )}
      </div>
      <h1 className="flex items-center gap-2">
        {Icon && <Icon aria-hidden className="size-6 shrink-0 text-gold" />}
        {title}
      </h1>
      <p className="mt-1 text-ink-soft text-md">{children}</p>
    </header>
  )
}
