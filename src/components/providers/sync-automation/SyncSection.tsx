/*
 * Provides the building blocks of the sync cards: a titled section with a state pill and buttons,
 * a grid of labelled fields, and a small select. Cards put Fields inside a SyncSection, Field
 * inside Fields, and a Choice or other control inside a Field. Nothing here holds state, so values
 * come in through props and changes go out through callbacks.
 */
import { type ReactNode, useId } from 'react'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import type { SyncState } from '@/lib/providers/sync-automation/console-rules'
import { SmallSelect } from '../SmallSelect'

/**
 * The constant assertion keeps the tones as literal types, which lets Badge check them. A new sync
 * state needs an entry here, or the lookup in StatusPill no longer type-checks.
 */
const TONES = { enabled: 'good', paused: 'warn', running: 'info', error: 'bad', off: 'neutral' } as const

export function StatusPill({ state }: { state: SyncState }) {
  return <Badge tone={TONES[state]}>{state}</Badge>
}

type SyncSectionProps = {
  title: string
  /** Omitted while the state is unknown. */
  state?: SyncState
  description?: string
  actions?: ReactNode
  /** Whether the section is a part of a card, instead of a card itself. */
  isInner?: boolean
  children: ReactNode
}

export function SyncSection({ title, state, description, actions, isInner, children }: SyncSectionProps) {
  // Several sections share a page, so a generated id is needed for each one to be labelled by its
  // own heading.
  const headingId = useId()
  // An inner section sits below a card's h2, so it takes the next heading level.
  const Heading = isInner ? 'h3' : 'h2'
  const section = (
    <section aria-labelledby={headingId} className="grid grid-cols-1 gap-3">
      <div className="flex flex-wrap items-start justify-between gap-3">
        <div className="min-w-0 flex-1 basis-64">
          <div className="flex flex-wrap items-center gap-2">
            <Heading id={headingId} className="font-semibold">
              {title}
            </Heading>
            {state && <StatusPill state={state} />}
          </div>
          {description && <p className="mt-1 text-ink-soft text-sm">{description}</p>}
        </div>
        {actions && <div className="flex flex-wrap gap-2">{actions}</div>}
      </div>
      {children}
    </section>
  )
  // An inner section gets a dividing line instead of a Panel, so that no card is drawn within a
  // card.
  return isInner ? (
    <div className="border-line border-t pt-4">{section}</div>
  ) : (
    <Panel asChild>{section}</Panel>
  )
}

/**
 * A description list, so its children must be groups of dt and dd, as Field renders them.
 */
export function Fields({ children }: { children: ReactNode }) {
  return <dl className="grid grid-cols-2 gap-2 md:grid-cols-4">{children}</dl>
}

/**
 * A labelled control or value. Long values are only cut off on wide screens, since phones have no tooltips.
 */
export function Field({
  label,
  value,
  isWide,
  children,
}: {
  label: string
  /**
   * Ignored when there are children. Null and undefined show as a dash, but 0 is a real value and
   * shows as 0.
   */
  value?: string | number | null
  isWide?: boolean
  children?: ReactNode
}) {
  return (
    <div className={cn('min-w-0 rounded-sm bg-ground px-3 py-2', isWide && 'col-span-2')}>
      <dt className="text-2xs text-ink-faint uppercase tracking-wide">{label}</dt>
      {children ? (
        <dd className="mt-1">{children}</dd>
      ) : (
        <dd title={value?.toString()} className="wrap-anywhere mt-1 text-sm md:truncate">
          {value ?? '—'}
        </dd>
      )}
    </div>
  )
}

type ChoiceProps<Value> = {
  label: string
  value: string
  options: [Value, string][]
  onChange: (value: Value) => void
}

/** A small select. If the saved value isn't among the options, none is selected. */
export function Choice<Value extends string>({ label, value, options, onChange }: ChoiceProps<Value>) {
  // The hidden option carries a saved value that isn't on offer. With options off, 12h and 24h and
  // a saved 6h, the select would otherwise fall back to "Off", as if that were saved. Being
  // hidden, it can't be picked from the list, so the cast in the change handler holds.
  return (
    <SmallSelect aria-label={label} value={value} onChange={(event) => onChange(event.target.value as Value)}>
      {!options.some(([option]) => option === value) && <option value={value} hidden />}
      {options.map(([option, text]) => (
        <option key={option} value={option}>
          {text}
        </option>
      ))}
    </SmallSelect>
  )
}
