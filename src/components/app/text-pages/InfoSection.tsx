/*
 * Puts an icon before the title of a Section and wraps the content in Prose.
 */
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Section } from '@/components/ui/section'
import { Prose } from './Prose'

type InfoSectionProps = {
  icon: LucideIcon
  title: string
  className?: string
  children: ReactNode
}

/** A section of a text page, its text indented under the heading. */
export function InfoSection({ icon: Icon, title, className, children }: InfoSectionProps) {
  const heading = (
    <span className="flex gap-2.5">
      <Icon aria-hidden className="mt-0.5 size-4.5 shrink-0 text-gold" />
      {title}
    </span>
  )
  // A given className replaces mt-7, so callers must bring their own margin. The indent pl-7 is
  // the icon's width plus the gap: 18 + 10 = 28 pixels.
  return (
    <Section title={heading} className={className ?? 'mt-7'}>
      <Prose className="pl-7">{children}</Prose>
    </Section>
  )
}
