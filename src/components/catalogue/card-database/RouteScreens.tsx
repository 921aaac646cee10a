import { type ErrorComponentProps, Link, Outlet, useMatch, useRouter } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { Button } from '@/components/ui/button'
import { QueryError } from '@/components/ui/query-error'
import { failureMessage } from '@/lib/base/message-of'
import { plainMessage } from '@/lib/base/plain-message'

// Error screens for routes of the card databases whose page can't be rendered. Pages handle failed queries
// themselves.

type ScreenProps = ErrorComponentProps & { title: string }

/** Whether a module couldn't be loaded, typically because a new release has replaced it. */
export const isModuleError = (error: unknown) =>
  /dynamically imported module|Failed to fetch|ChunkLoadError|Loading chunk/i.test(failureMessage(error, ''))

export function RetryScreen({
  error,
  reset,
  title,
  unknown = 'Unknown error',
}: ScreenProps & { unknown?: string }) {
  const router = useRouter()
  async function retry() {
    await router.invalidate()
    reset()
  }
  return <QueryError message={title} detail={failureMessage(error, '') || unknown} onRetry={retry} />
}

type RefreshScreenProps = ScreenProps & {
  /** Shown instead of the error's message. */
  text?: string
  updateText?: string
  link?: { to: string; label: string }
}

export function RefreshScreen({
  error,
  title,
  text = failureMessage(error, '') || 'Something went wrong.',
  updateText = 'A newer version of Holvane is available. Refresh to load the latest page.',
  link,
}: RefreshScreenProps) {
  const isUpdate = isModuleError(error)
  return (
    <div role="alert" className="grid justify-items-center gap-2 py-16 text-center">
      <h1 className="text-xl">{isUpdate ? 'App updated — please refresh' : title}</h1>
      <p className="wrap-anywhere max-w-md text-ink-soft">{isUpdate ? updateText : plainMessage(text)}</p>
      <div className="mt-4 flex flex-wrap justify-center gap-3">
        <Button variant="main" onClick={() => window.location.reload()}>
          Refresh
        </Button>
        {link && (
          <Button asChild>
            <Link to={link.to}>{link.label}</Link>
          </Button>
        )}
      </div>
    </div>
  )
}

export function NotFoundLine({ children }: { children: string }) {
  return <p className="py-10 text-center text-ink-soft text-sm">{children}</p>
}

/**
 * Wraps a page whose route has a not-found screen but no child routes. The router renders that screen into
 * the route's outlet. Without an outlet, a URL with extra segments would show the page.
 */
export function PageOrNotFound({ children }: { children: ReactNode }) {
  const isNotFound = useMatch({ strict: false, select: (match) => Boolean(match._notFound) })
  return isNotFound ? <Outlet /> : children
}
