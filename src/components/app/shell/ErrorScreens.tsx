import { type AnyRoute, type ErrorComponentProps, Link, useMatch, useRouter } from '@tanstack/react-router'
import { Button } from '@/components/ui/button'
import { isChunkLoadError } from '@/lib/base/chunk-load-error'
import { messageOf } from '@/lib/base/message-of'
import { plainMessage } from '@/lib/base/plain-message'

export function NotFoundComponent() {
  return (
    <div className="grid min-h-[70dvh] place-content-center justify-items-center gap-2 text-center">
      <p className="bg-gold-sheen bg-clip-text font-display font-extrabold text-[6rem] text-transparent leading-none">
        404
      </p>
      <h1>Page not found</h1>
      <p className="text-ink-soft">The page you're looking for doesn't exist.</p>
      <Button variant="main" asChild className="mt-4">
        <Link to="/">Back to home</Link>
      </Button>
    </div>
  )
}

export function ErrorComponent({ error, reset }: ErrorComponentProps) {
  const router = useRouter()
  // Logged while rendering, not in an effect, so that the server logs it, too.
  console.error(error)
  return (
    <div className="grid min-h-[70dvh] place-content-center justify-items-center gap-2 text-center">
      <h1>Something went wrong</h1>
      <p className="wrap-anywhere max-w-md text-ink-soft">{plainMessage(messageOf(error))}</p>
      <Button
        variant="main"
        className="mt-4"
        onClick={async () => {
          await router.invalidate()
          reset()
        }}
      >
        Try again
      </Button>
    </div>
  )
}

/**
 * The error screen for routes that don't define one. Renders the nearest parent route's error screen, but
 * only in place of the failed page, so that the frame around it stays.
 */
export function NearestErrorScreen(props: ErrorComponentProps) {
  const { routesById } = useRouter()
  let route: AnyRoute | undefined = routesById[useMatch({ strict: false }).routeId]
  while (route && !route.options.errorComponent) route = route.parentRoute
  const Screen = route?.options.errorComponent || ErrorComponent
  return <Screen {...props} />
}

/**
 * An error screen for a route. If a module is missing because of a new release, it asks the user to refresh
 * instead of showing the generic message.
 */
export function ChunkOrGenericErrorScreen({
  error,
  genericTitle = 'Something went wrong',
  genericMessage = 'Please try again or refresh the page.',
  homeHref = '/',
  homeLabel = 'Home',
}: {
  error: unknown
  genericTitle?: string
  genericMessage?: string
  homeHref?: string
  homeLabel?: string
}) {
  const isUpdate = isChunkLoadError(error)
  return (
    <div className="grid justify-items-center gap-2 py-16 text-center">
      <h1 className="text-xl">{isUpdate ? 'App updated — please refresh' : genericTitle}</h1>
      <p className="wrap-anywhere max-w-md text-ink-soft">
        {isUpdate
          ? 'Holvane was updated and this page needs to reload to get the latest files.'
          : genericMessage}
      </p>
      <div className="mt-4 flex gap-3">
        <Button variant="main" onClick={() => window.location.reload()}>
          Refresh
        </Button>
        <Button asChild>
          <Link to={homeHref}>{homeLabel}</Link>
        </Button>
      </div>
    </div>
  )
}
