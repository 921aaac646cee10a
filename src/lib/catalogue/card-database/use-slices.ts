import { useEffect, useState, useSyncExternalStore } from 'react'

const PAGE_SIZE_MOBILE = 20
const PAGE_SIZE_DESKTOP = 30
const WIDE = '(min-width: 640px)'

/** Kept outside the component, so that after returning from a card, as many rows are rendered as before. */
let lastDrawn = { view: '', count: 0 }

/** Returns how many rows to render, and a function that adds more. A new `viewKey` resets the number. */
export function useSlices(viewKey: string) {
  const pageSize = useSyncExternalStore(watchWidth, readPageSize, () => PAGE_SIZE_DESKTOP)
  const view = `${pageSize} ${viewKey}`
  const [drawn, setDrawn] = useState(lastDrawn)
  if (drawn.view !== view) setDrawn({ view, count: pageSize })
  useEffect(() => {
    lastDrawn = drawn
  }, [drawn])
  return { count: drawn.count, drawMore: () => setDrawn({ view, count: drawn.count + pageSize }) }
}

const readPageSize = () => (window.matchMedia(WIDE).matches ? PAGE_SIZE_DESKTOP : PAGE_SIZE_MOBILE)

function watchWidth(onChange: () => void) {
  const width = window.matchMedia(WIDE)
  width.addEventListener('change', onChange)
  return () => width.removeEventListener('change', onChange)
}
