import { type ReactNode, Suspense, useCallback, useState } from 'react'
import { LazyMount } from '@/components/ui/lazy-mount'
import { SectionPlaceholder } from './HRow'

/**
 * The last known height of each section. If the placeholders had other heights, Back would not restore the
 * scroll position.
 */
const lastHeights = new Map<string, number>()

type LazySectionProps = {
  name: string
  /** Should be as high as the section; by default a row of listings. */
  placeholder?: ReactNode
  children: ReactNode
}

/** A section whose code and data are fetched when it comes near the screen. */
export function LazySection({ name, placeholder = <SectionPlaceholder />, children }: LazySectionProps) {
  const [height] = useState(lastHeights.get(name))
  const measure = useCallback(
    (section: HTMLDivElement) => {
      const observer = new ResizeObserver(([entry]) => {
        if (entry?.contentRect.width) lastHeights.set(name, entry.contentRect.height)
      })
      observer.observe(section)
      return () => observer.disconnect()
    },
    [name],
  )
  const held = (
    <div className="flow-root overflow-y-clip" style={{ height }}>
      {placeholder}
    </div>
  )
  return (
    <div ref={measure} className="flow-root *:flow-root">
      <LazyMount placeholder={held}>
        <Suspense fallback={held}>{children}</Suspense>
      </LazyMount>
    </div>
  )
}
