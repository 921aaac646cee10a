import type { ReactNode } from 'react'

/** The narrow column of the pages around signing in. */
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
 * Hands over what its named fields hold. They keep their own text, because browsers fill them in before the app
 * runs, and until then the method "dialog" makes a submit do nothing: no password is sent anywhere else.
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

/** The way to the neighbouring page: a short question and its link. */
export function AccountFooter({ children }: { children: ReactNode }) {
  return <p className="text-center text-ink-soft [&>a]:link">{children}</p>
}
