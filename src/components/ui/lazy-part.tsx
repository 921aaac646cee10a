import { CatchBoundary, type ErrorComponentProps } from '@tanstack/react-router'
import { type ComponentType, lazy, type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { messageOf } from '@/lib/base/message-of'
import { doWithout } from '@/lib/base/optional-scripts'
import { toast } from '@/lib/base/toast'
import { QueryError } from './query-error'

// Parts of a page that are fetched when they are first drawn. React's `lazy` keeps a failure until the page is
// reloaded, and the error takes the whole page with it. Here the page stays, and the part can be fetched again.

type Exports<Name extends string, Props> = Record<Name, (props: Props) => ReactNode>
type Load<Name extends string, Props> = () => Promise<Exports<Name, Props>>

/**
 * For what stands in the page, inside a `Suspense`. It shows a failure in its place. A whole page brings the error screen
 * of its route.
 */
export function lazyPart<Name extends string, Props extends object>(
  load: Load<Name, Props>,
  name: Name,
  Failure: ComponentType<ErrorComponentProps> = PartFailure,
) {
  const create = () =>
    lazy<ComponentType<Props>>(() =>
      fetchComponent(load, name).then(
        (component) => ({ default: component }),
        (error) => {
          part.hasFailed = true
          // Some browsers fetch it again only after a reload: for a whole page, or once somebody has pressed "Retry".
          if (!part.isAskedFor) doWithout(error)
          throw new LoadError(messageOf(error))
        },
      ),
    ) as ComponentType<Props>
  const part: Part<Props> = { Component: create(), hasFailed: false, isAskedFor: Failure !== PartFailure }

  /** Once for all that show the failure: a second time would take the part from those that have it by now. */
  function renew() {
    if (part.hasFailed) Object.assign(part, { Component: create(), hasFailed: false })
  }
  function LoadFailure(props: ErrorComponentProps) {
    if (!(props.error instanceof LoadError)) throw props.error
    const retry = async () => {
      // Without a connection, a reload would lose the page that is still there.
      part.isAskedFor ||= await isServerThere()
      props.reset()
    }
    return <Failure {...props} reset={retry} />
  }
  return (props: Props) => (
    <CatchBoundary getResetKey={() => null} onCatch={renew} errorComponent={LoadFailure}>
      <CurrentPart part={part} props={props} />
    </CatchBoundary>
  )
}

type Part<Props> = { Component: ComponentType<Props>; hasFailed: boolean; isAskedFor: boolean }

const CurrentPart = <Props extends object>({ part, props }: { part: Part<Props>; props: Props }) => (
  <part.Component {...props} />
)

class LoadError extends Error {}

const PartFailure = ({ error, reset }: ErrorComponentProps) => (
  <QueryError compact message={messageOf(error)} onRetry={reset} replacesRouteContent={false} />
)

type OverlayProps = { open?: boolean; onOpenChange?: (open: boolean) => void; onClose?: () => void }

/** For a dialog or a lightbox. One that fails to load says so and closes, and the next press fetches it again. */
export function lazyOverlay<Name extends string, Props extends OverlayProps>(
  load: Load<Name, Props>,
  name: Name,
) {
  let loaded: ComponentType<Props> | undefined

  return (props: Props) => {
    const [Overlay, setOverlay] = useState(() => loaded)
    const isWanted = !Overlay && props.open !== false
    const close = useEffectEvent(() => {
      props.onOpenChange?.(false)
      props.onClose?.()
    })
    useEffect(() => {
      if (!isWanted) return
      let isGone = false
      fetchComponent(load, name).then(
        (component) => {
          loaded = component
          if (!isGone) setOverlay(() => component)
        },
        (error) => {
          if (isGone) return
          toast.error(messageOf(error))
          close()
        },
      )
      return () => {
        isGone = true
      }
    }, [isWanted])
    return Overlay && <Overlay {...props} />
  }
}

export async function fetchComponent<Name extends string, Props>(load: Load<Name, Props>, name: Name) {
  // Some browsers remember until the page is reloaded that a module could not be fetched, so it isn't even tried without a
  // connection. A computer that runs the app itself needs none, though its browser calls it offline.
  // On the server `onLine` is undefined.
  if (navigator.onLine === false && !(await isServerThere()))
    throw new Error('Failed to fetch dynamically imported module')
  return (await load())[name]
}

const isServerThere = () =>
  fetch('/manifest.webmanifest', {
    method: 'HEAD',
    cache: 'no-store',
    signal: AbortSignal.timeout(5000),
  }).then(
    ({ ok }) => ok,
    () => false,
  )
