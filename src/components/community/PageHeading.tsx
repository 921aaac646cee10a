import type { ReactNode } from 'react'

type PageHeadingProps = {
  title: string
  /** An icon or a dot in front of the title. */
  mark?: ReactNode
  /** A button at the other end of the title's line. */
  action?: ReactNode
  /** A line that says what the page is for. */
  children?: ReactNode
}

export function PageHeading({ title, mark, action, children }: PageHeadingProps) {
  return (
    <header>
      <div className="flex min-h-9 flex-wrap items-center justify-between gap-x-3 gap-y-2">
        <h1 className="flex items-center gap-2.5 [&_svg]:size-6 [&_svg]:shrink-0">
          {mark && (
            <span aria-hidden className="flex text-gold">
              {mark}
            </span>
          )}
          {title}
        </h1>
        {action}
      </div>
      {children && <p className="mt-1 text-ink-soft text-md">{children}</p>}
    </header>
  )
}
