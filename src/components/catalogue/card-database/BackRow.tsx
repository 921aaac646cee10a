import { Link, useLocation, useRouter } from '@tanstack/react-router'
import { ArrowLeftIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { ContextBackButton, ParentLink } from '@/components/app/shell/BackNavigation'

declare module '@tanstack/react-router' {
  interface HistoryState {
    /** Whether the previous history entry is the list in the URL's `from`. */
    isOpenedFromList?: true
  }
}

const backClass = 'flex min-h-11 min-w-0 items-center gap-1.5 text-start text-ink-soft text-md hover:text-ink'

/** The line above a page's heading, with a link back and perhaps another link. */
export function BackRow({ children }: { children: ReactNode }) {
  return <div className="-mt-2 mb-1 flex items-center justify-between gap-3">{children}</div>
}

function BackLabel({ children }: { children: ReactNode }) {
  return (
    <>
      <ArrowLeftIcon aria-hidden className="size-4.5 shrink-0" />
      <span className="truncate">{children}</span>
    </>
  )
}

export function BackToGames() {
  return (
    <Link to="/card-database" className={backClass}>
      <BackLabel>Card Database</BackLabel>
    </Link>
  )
}

/** Links back to a fixed page, wherever the visitor came from. */
export function BackToParent({ to, children }: { to: string; children: ReactNode }) {
  return (
    <ParentLink fallback={to} className={backClass}>
      <BackLabel>{children}</BackLabel>
    </ParentLink>
  )
}

/**
 * Links back to the list in `from`. If that is the previous history entry, it goes back instead, which
 * restores the scroll position.
 */
export function BackToList({
  fallback,
  from,
  children,
}: {
  fallback: string
  from?: string
  children: ReactNode
}) {
  const { history } = useRouter()
  const isOpenedFromList = useLocation({ select: ({ state }) => state.isOpenedFromList })
  const label = <BackLabel>{children}</BackLabel>
  if (isOpenedFromList && history.canGoBack()) {
    return (
      <button type="button" className={backClass} onClick={() => history.back()}>
        {label}
      </button>
    )
  }
  return (
    <ContextBackButton fallback={fallback} from={from} className={backClass}>
      {label}
    </ContextBackButton>
  )
}

export const sideLinkClass = 'link shrink-0 text-sm'
