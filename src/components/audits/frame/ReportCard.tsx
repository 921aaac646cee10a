/*
 * Frames a titled section of a report: a header with optional icon, badges, description and
 * actions, then the content blocks. Parts that are not given leave no empty wrapper behind.
 */
import type { LucideIcon } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { Panel } from '@/components/ui/panel'
import { TONE_TEXT, type Tone } from '@/lib/audits/frame/tone'
import { cn } from '@/lib/base/cn'

type ReportCardProps = {
  title: string
  icon?: LucideIcon
  badges?: ReactNode
  description?: ReactNode
  /** Buttons under the description. */
  actions?: ReactNode
  /** The colour of the card's edge. */
  tone?: Tone
  /** The card's blocks, which it separates by a gap. */
  children?: ReactNode
}

export function ReportCard({
  title,
  icon: Icon,
  badges,
  description,
  actions,
  tone,
  children,
}: ReportCardProps) {
  // Links the section to its heading, which gives it an accessible name. A generated id stays
  // unique when many cards are on the page.
  const titleId = useId()
  // The tone sets the panel's text colour, from which the ring takes its own. The inner `text-ink`
  // then resets the colour, so that the content isn't tinted.
  return (
    <Panel asChild className={cn(tone && [TONE_TEXT[tone], 'inset-ring-current/45'])}>
      <section aria-labelledby={titleId}>
        <div className="grid grid-cols-1 gap-3.5 text-ink">
          <header className="grid grid-cols-1 gap-2">
            <div className="flex flex-wrap items-center gap-x-2 gap-y-1.5">
              <h3 id={titleId} className="wrap-anywhere flex items-center gap-2">
                {Icon && <Icon aria-hidden className="size-4.5 shrink-0 text-ink-soft" />}
                {title}
              </h3>
              {badges}
            </div>
            {description && <div className="text-ink-faint text-xs">{description}</div>}
            {actions && <div className="flex flex-wrap gap-2">{actions}</div>}
          </header>
          {children}
        </div>
      </section>
    </Panel>
  )
}
