/*
 * Wraps a group of share settings in a collapsible block with a small heading, open at first
 * unless the caller sets `startsClosed`.
 */
import type { ReactNode } from 'react'
import { Collapsible } from '@/components/ui/collapsible'
import type { ShareDraft } from '@/lib/collector/portfolio/share/share-draft'

/**
 * `onChange` takes a partial draft, so a caller passes just the fields that changed and the
 * draft's owner merges them.
 */
export type DraftProps = { draft: ShareDraft; onChange: (change: Partial<ShareDraft>) => void }

type ShareSectionProps = { title: string; startsClosed?: boolean; children: ReactNode }

export function ShareSection({ title, startsClosed = false, children }: ShareSectionProps) {
  return (
    <Collapsible
      open={!startsClosed}
      className="shrink-0 border-line border-t py-1"
      title={<span className="text-ink-soft text-xs uppercase tracking-wide">{title}</span>}
    >
      <div className="grid grid-cols-1 gap-3">{children}</div>
    </Collapsible>
  )
}
