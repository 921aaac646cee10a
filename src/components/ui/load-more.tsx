import { type MouseEvent, type ReactNode, useEffect, useRef } from 'react'
import { Button } from './button'

type LoadMoreProps = {
  /** Receives the click, unless it loads automatically. */
  onLoadMore: (click?: MouseEvent) => unknown
  loading?: boolean
  /** Also loads when the button comes within 600 px of the screen. Switch it off after a failure. */
  auto?: boolean
  /** The button's label while it loads; without it only a spinner shows. */
  busyLabel?: ReactNode
  children?: ReactNode
}

/** A button below a list that has more items. */
export function LoadMore({
  onLoadMore,
  loading = false,
  auto = false,
  busyLabel,
  children = 'Load more',
}: LoadMoreProps) {
  const place = useRef<HTMLDivElement>(null)
  const load = useRef(onLoadMore)
  useEffect(() => {
    load.current = onLoadMore
  })

  // Creates a new observer after each load. It immediately reports whether the button is still near, so that
  // after a short page, the next one loads, too.
  useEffect(() => {
    if (!auto || loading || !place.current || typeof IntersectionObserver === 'undefined') return
    const observer = new IntersectionObserver(
      // On a busy phone several reports arrive together, and only the last one is still true.
      (reports) => {
        if (reports.at(-1)?.isIntersecting) load.current()
      },
      { rootMargin: '600px 0px' },
    )
    observer.observe(place.current)
    return () => observer.disconnect()
  }, [auto, loading])

  return (
    <div ref={place} className="flex justify-center py-4">
      <Button busy={loading} busyLabel={busyLabel} onClick={onLoadMore}>
        {children}
      </Button>
    </div>
  )
}
