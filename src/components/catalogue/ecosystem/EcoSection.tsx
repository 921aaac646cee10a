import { InfoIcon, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { EmptyState } from '@/components/ui/empty-state'
import { Section } from '@/components/ui/section'

type EcoSectionProps = {
  icon: LucideIcon
  title: string
  subtitle?: string
  /** A count or a link at the end of the heading's line. */
  action?: ReactNode
  /** The id for links that jump here. */
  anchor?: string
  children: ReactNode
}

export function EcoSection({ icon: Icon, title, subtitle, action, anchor, children }: EcoSectionProps) {
  const heading = (
    <span id={anchor} className="flex scroll-mt-24 items-center gap-2">
      <Icon aria-hidden className="size-4.5 shrink-0 text-ink-faint" />
      {title}
    </span>
  )
  return (
    <Section title={heading} action={action} className="mt-8">
      {subtitle && <p className="-mt-2 mb-3 text-ink-faint text-sm">{subtitle}</p>}
      {children}
    </Section>
  )
}

/** Shown in a section that has no content yet. */
export function EcoEmpty({ title, hint, action }: { title: string; hint?: string; action?: ReactNode }) {
  return (
    <EmptyState
      icon={InfoIcon}
      title={title}
      action={action}
      className="wrap-anywhere py-6 text-sm [&>h2]:text-base [&>svg]:size-5 [&>svg]:text-ink-faint"
    >
      {hint}
    </EmptyState>
  )
}

/** The last line of a page, which says where its figures come from. */
export function SourceNote({ children }: { children: ReactNode }) {
  return <p className="mt-8 text-balance text-center text-ink-faint text-xs">{children}</p>
}
