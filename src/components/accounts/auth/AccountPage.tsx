import type { ReactNode } from 'react'

/** The layout of the pages for signing in, signing up and new passwords: one narrow column. */
export function AccountPage({ title, lead, children }: { title: string; lead: string; children: ReactNode }) {
  return (
    <div className="mx-auto grid max-w-sm gap-5 py-4 sm:py-10">
      <div className="grid gap-1 text-center">
        <h1>{title}</h1>
        <p className="text-ink-soft">{lead}</p>
      </div>
      {children}
    </div>
  )
}

/**
 * A form that passes the values of its named fields to `onSubmit`. The fields are uncontrolled, because
 * browsers may fill them in before hydration. With the method "dialog", the browser itself never sends the
 * values, so no password ends up in the URL.
 */
export function AccountForm<Name extends string>({
  onSubmit,
  children,
}: {
  onSubmit: (values: Record<Name, string>) => void
  children: ReactNode
}) {
  return (
    <form
      method="dialog"
      className="grid gap-4"
      onSubmit={(event) => {
        event.preventDefault()
        onSubmit(Object.fromEntries(new FormData(event.currentTarget)) as Record<Name, string>)
      }}
    >
      {children}
    </form>
  )
}

export function OrDivider({ children }: { children: ReactNode }) {
  return (
    <div className="flex items-center gap-3 text-ink-faint text-sm before:h-px before:flex-1 before:bg-line after:h-px after:flex-1 after:bg-line">
      {children}
    </div>
  )
}

/**
 * The line under a form, such as "Don't have an account? Create one", with a link to another account page.
 */
export function AccountFooter({ children }: { children: ReactNode }) {
  return <p className="text-center text-ink-soft [&>a]:link">{children}</p>
}
