import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { TONE_TEXT, type Tone } from '@/lib/audits/frame/tone'
import { cn } from '@/lib/base/cn'

/** Shown instead of a section whose audit has not run yet. */
export function NoReportYet({ children }: { children: ReactNode }) {
  return (
    <p className="rounded-md border border-line border-dashed p-3.5 text-ink-soft text-sm [&_b]:font-semibold [&_b]:text-ink">
      {children}
    </p>
  )
}

type BlockProps = { title?: ReactNode; icon?: LucideIcon; note?: ReactNode; children: ReactNode }

/** A part of a card under a small heading. */
export function Block({ title, icon: Icon, note, children }: BlockProps) {
  return (
    <div className="grid grid-cols-1 gap-1.5">
      {title && (
        <h4 className="font-semibold text-md">
          {Icon && <Icon aria-hidden className="me-1.5 inline size-4 align-[-0.125em] text-ink-soft" />}
          {title}
        </h4>
      )}
      {note && <Note>{note}</Note>}
      {children}
    </div>
  )
}

/** A small remark; with a tone, a box that states a verdict. */
export function Note({
  tone,
  icon: Icon,
  children,
}: {
  tone?: Tone
  icon?: LucideIcon
  children: ReactNode
}) {
  if (!tone) return <div className="wrap-anywhere text-ink-faint text-xs">{children}</div>
  return (
    <div className={cn('flex gap-2 rounded-sm bg-current/8 px-3 py-2.5 text-sm', TONE_TEXT[tone])}>
      {Icon && <Icon aria-hidden className="mt-0.5 size-4 shrink-0" />}
      <div className="wrap-anywhere min-w-0">{children}</div>
    </div>
  )
}

/** Values beside their labels. */
export function Facts({ facts }: { facts: Record<string, ReactNode> }) {
  return (
    <DefinitionList className="text-sm">
      {Object.entries(facts).map(([label, value]) => (
        <Definition key={label} term={label}>
          {value ?? '—'}
        </Definition>
      ))}
    </DefinitionList>
  )
}

export function Toned({ tone, children }: { tone?: Tone; children: ReactNode }) {
  return <span className={tone && TONE_TEXT[tone]}>{children}</span>
}

/** Renders each item on its own line, for example in a table cell. */
export function Lines({ items, whenNone = '—' }: { items: readonly ReactNode[]; whenNone?: string }) {
  if (items.length === 0) return <i className="text-ink-faint">{whenNone}</i>
  // biome-ignore lint/suspicious/noArrayIndexKey: a report never changes
  return items.map((item, place) => <div key={place}>{item}</div>)
}

/** Raw text, such as a deck list or a payload, in a box that scrolls. */
export function RawText({ wraps, children }: { wraps?: boolean; children: string }) {
  return (
    <pre
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to scroll it
      tabIndex={0}
      className={cn(
        'max-h-80 overflow-auto rounded-sm bg-ground p-2.5 font-mono text-xs',
        wraps && 'wrap-anywhere whitespace-pre-wrap',
      )}
    >
      {children}
    </pre>
  )
}
