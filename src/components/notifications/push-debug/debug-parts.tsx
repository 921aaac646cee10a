/*
 * The building blocks of the push debug page: a titled section, a list of names and values, and
 * the output of a test.
 */
import { type ReactNode, useId } from 'react'
import { Panel } from '@/components/ui/panel'

export function DebugSection({
  title,
  about,
  children,
}: {
  title: string
  about?: string
  children: ReactNode
}) {
  // Gives each section its own id, so that its heading can label it even with many sections on the
  // page.
  const headingId = useId()
  return (
    <Panel asChild className="grid grid-cols-1 gap-2">
      <section aria-labelledby={headingId}>
        <h2 id={headingId} className="text-base">
          {title}
        </h2>
        {about && <p className="text-ink-soft text-sm">{about}</p>}
        {children}
      </section>
    </Panel>
  )
}

/** A list of names and values. Values of other types are converted to text, including `null`. */
export function Rows({ rows }: { rows: Record<string, unknown> }) {
  // String() also turns undefined into the word "undefined", so callers have to supply their own
  // fallback for a value that may be missing.
  return (
    <dl className="grid gap-1.5 text-sm">
      {Object.entries(rows).map(([name, value]) => (
        <div key={name} className="grid grid-cols-2 gap-3">
          <dt className="text-ink-faint">{name}</dt>
          <dd className="wrap-anywhere whitespace-pre-wrap">{String(value)}</dd>
        </div>
      ))}
    </dl>
  )
}

/** The output of a test, or a hint until there is one. */
export function Output({ caption, text, hint }: { caption?: string; text?: string; hint: string }) {
  // An empty text counts as no output and shows the hint.
  return (
    <div>
      {caption && <h3 className="mb-1 font-medium font-sans text-ink-soft text-sm">{caption}</h3>}
      {text ? (
        <pre className="wrap-anywhere whitespace-pre-wrap rounded-sm bg-ground p-2.5 text-xs">{text}</pre>
      ) : (
        <p className="text-ink-faint text-sm">{hint}</p>
      )}
    </div>
  )
}
