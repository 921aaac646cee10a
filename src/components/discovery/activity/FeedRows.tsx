/*
 * Shared pieces of the activity feed: the list frame, the link style of its rows, the pulsing dot
 * and the notice for an empty feed. They hold no state and fetch nothing.
 */
import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'

/** A card of rows with hairlines between them. */
export function FeedRows({ className, ...props }: ComponentProps<'ul'>) {
  // The className is taken out of the props first, so the spread can't overwrite the combined
  // classes.
  return (
    <ul
      className={cn(
        'divide-y divide-line/50 overflow-hidden rounded-md bg-surface inset-ring inset-ring-line/50',
        className,
      )}
      {...props}
    />
  )
}

/** Classes of the link that fills a row. */
export const feedRowClass =
  'flex items-center gap-3 px-3.5 -outline-offset-2 transition-colors duration-150 hover:bg-raised'

export function LiveDot() {
  return <span aria-hidden className="inline-block size-2 shrink-0 animate-pulse rounded-full bg-good" />
}

/**
 * The interval is plain text here, so it must be kept in step with the real one by hand.
 */
export function QuietMarket() {
  return (
    <div className="grid justify-items-center gap-1 rounded-md border border-line border-dashed px-6 py-8 text-center">
      <span className="mb-2 grid size-8 place-items-center rounded-full border border-good/40">
        <LiveDot />
      </span>
      <p className="font-semibold">Waiting for the next big move.</p>
      <p className="text-ink-faint text-sm">Live activity updates every 30 seconds.</p>
    </div>
  )
}
