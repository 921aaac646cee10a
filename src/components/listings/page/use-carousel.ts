import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { useMounted } from '@/lib/base/use-mounted'

const SETTLE_MS = 150

/**
 * A row of slides, which the browser itself scrolls and snaps. To make it endless, a copy of the last slide
 * is before the first, and a copy of the first is after the last. When the user reaches a copy, the carousel
 * jumps to the original.
 */
export function useCarousel(count: number) {
  const track = useRef<HTMLDivElement>(null)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const [active, setActive] = useState(0)
  // The copies are only rendered after hydration, so that browsers load the first photo first.
  const isLooping = useMounted() && count > 1
  const lead = isLooping ? 1 : 0

  function scrollToPlace(place: number, behavior: ScrollBehavior) {
    track.current?.scrollTo({ left: place * track.current.clientWidth, behavior })
  }
  const keepPlace = useEffectEvent(() => scrollToPlace(active + lead, 'instant'))
  useLayoutEffect(() => {
    if (!isLooping || !track.current) return
    // The observer also reports the initial size, before the first paint, and so the first copy is never
    // seen.
    const observer = new ResizeObserver(keepPlace)
    observer.observe(track.current)
    return () => observer.disconnect()
  }, [isLooping])
  useEffect(() => () => clearTimeout(timer.current), [])

  function settle() {
    const { scrollLeft, clientWidth } = track.current ?? { scrollLeft: 0, clientWidth: 0 }
    if (!clientWidth) return
    const place = Math.round(scrollLeft / clientWidth)
    const index = (place - lead + count) % count
    if (place !== index + lead) scrollToPlace(index + lead, 'instant')
    setActive(index)
  }

  return {
    track,
    active,
    isLooping,
    show(index: number) {
      setActive(index)
      scrollToPlace(index + lead, 'auto')
    },
    move(step: 1 | -1) {
      scrollToPlace(active + lead + step, 'auto')
    },
    scrollHandlers: {
      onScrollEnd: settle,
      onScroll() {
        if ('onscrollend' in window) return
        clearTimeout(timer.current)
        timer.current = setTimeout(settle, SETTLE_MS)
      },
    },
  }
}
