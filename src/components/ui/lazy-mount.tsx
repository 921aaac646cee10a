import { type ReactNode, useEffect, useRef, useState } from 'react'

type LazyMountProps = {
  children: ReactNode
  /** Should be as high as the children will be. */
  placeholder: ReactNode
  /** How near to the screen the children have to come, as the margin of an `IntersectionObserver`. */
  rootMargin?: string
  /** Height in pixels that is reserved until the children are rendered. */
  minHeight?: number
}

/** Renders, and so loads, its children only when they come near the screen; from then on they stay. */
export function LazyMount({
  children,
  placeholder,
  rootMargin = '400px 0px',
  minHeight = 0,
}: LazyMountProps) {
  const place = useRef<HTMLDivElement>(null)
  const [isShown, setIsShown] = useState(false)

  useEffect(() => {
    if (isShown || !place.current) return
    if (!('IntersectionObserver' in window)) return setIsShown(true)
    const observer = new IntersectionObserver(
      (entries) => {
        if (entries.some((entry) => entry.isIntersecting)) setIsShown(true)
      },
      { rootMargin },
    )
    observer.observe(place.current)
    return () => observer.disconnect()
  }, [isShown, rootMargin])

  return (
    // Placeholders far from the screen stand still: the home page has some 200, which would keep phones busy.
    <div
      ref={place}
      className={isShown ? undefined : '**:animate-none'}
      style={isShown ? undefined : { minHeight }}
    >
      {isShown ? children : placeholder}
    </div>
  )
}
