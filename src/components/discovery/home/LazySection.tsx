import { type ReactNode, Suspense, useCallback, useState } from 'react'
import { LazyMount } from '@/components/ui/lazy-mount'
import { SectionPlaceholder } from './HRow'

/** How high each section was when it was last seen. With other heights, Back would open the page at another place. */
const lastHeights = new Map<string, number>()

type LazySectionProps = {
  name: string
  /** As high as the section will be; a row of listings unless told otherwise. */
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
