import { useRouter } from '@tanstack/react-router'
import { type ReactNode, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { LoadMore } from './load-more'

const FIRST_ROWS = 60

/** How many rows the lists showed, by history entry, so that Back restores the scroll position. */
const lastCounts = new Map<string, number>()

type GrowingListProps<Item> = {
  /** Distinguishes the lists of one page. */
  name: string
  items: readonly Item[]
  /** Also adds rows when the user scrolls to the end. Content below the list would then be hard to reach. */
  auto?: boolean
  /** Renders the list: a single element that contains nothing but the rows. */
  children: (shown: readonly Item[]) => ReactNode
}

/** Renders the first rows of a list, and more on demand: thousands of rows would block a phone. */
export function GrowingList<Item>({ name, items, auto = false, children }: GrowingListProps<Item>) {
  const router = useRouter()
  const readKey = () => `${router.state.location.state.__TSR_key} ${name}`
  const [count, setCount] = useState(() => lastCounts.get(readKey()) ?? FIRST_ROWS)
  const place = useRef<HTMLDivElement>(null)

  function showMore(click?: unknown) {
    // A click doubles the list, so that few clicks reach its end.
    const newCount = auto ? count + FIRST_ROWS : count * 2
    lastCounts.set(readKey(), newCount)
    flushSync(() => setCount(newCount))
    if (click) focusRow(place.current?.firstElementChild?.children[count])
  }

  return (
    <div ref={place}>
      {children(items.slice(0, count))}
      {count < items.length && (
        // The key remounts this after every growth, so that it checks again whether it is near the screen.
        <LoadMore key={count} auto={auto} onLoadMore={showMore}>
          Load more ({count}/{items.length})
        </LoadMore>
      )}
    </div>
  )
}

/** Lets keyboards and screen readers continue with the first new row, since the clicked button is gone. */
function focusRow(row: Element | undefined) {
  if (!(row instanceof HTMLElement)) return
  row.tabIndex = -1
  row.focus({ preventScroll: true })
}
