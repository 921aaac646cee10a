/*
 * Draws the compact view of a card: a picture on the left, then the name, the code and a row of
 * badges. The caller hands over the picture, an optional action and the badges as nodes, so
 * dialogs and lists can share one layout. Nothing here keeps state or loads data.
 */
import { ImageIcon } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import { Picture } from '@/components/catalogue/card-database/Picture'
import { cn } from '@/lib/base/cn'

/**
 * The empty default for `alt` marks the image as decorative, so screen readers skip it.
 */
export function Thumbnail({
  src,
  alt = '',
  className,
}: {
  src: string | null | undefined
  alt?: string
  className?: string
}) {
  return (
    <span
      className={cn(
        'grid aspect-5/7 w-14 shrink-0 place-items-center self-start overflow-hidden rounded-[5px] bg-ink/6',
        className,
      )}
    >
      <Picture
        src={src}
        alt={alt}
        className="size-full object-contain"
        fallback={<ImageIcon aria-hidden className="size-4.5 text-ink-faint" />}
      />
    </span>
  )
}

/**
 * `className` is taken out before the spread, so that a caller's classes join the row's own
 * instead of replacing them.
 */
export function BadgeRow({ className, ...props }: ComponentProps<'div'>) {
  return <div className={cn('flex flex-wrap items-center gap-1.5', className)} {...props} />
}

type CardSummaryProps = {
  picture: ReactNode
  name: string
  code: string
  action?: ReactNode
  children: ReactNode
}

/** The card of a holding, a watch or a dialog. Its children are badges. */
export function CardSummary({ picture, name, code, action, children }: CardSummaryProps) {
  // `min-w-0` lets the text column shrink below the width of its text. Without it, `truncate`
  // could not cut a long name.
  return (
    <div className="flex gap-3">
      {picture}
      <div className="min-w-0 flex-1">
        <div className="flex items-start">
          <div className="min-w-0 flex-1">
            <h3 className="truncate font-sans text-base" title={name}>
              {name}
            </h3>
            <p className="truncate font-mono text-ink-faint text-xs">{code}</p>
          </div>
          {action && <div className="-mt-2 -mr-2">{action}</div>}
        </div>
        <BadgeRow className="mt-1.5">{children}</BadgeRow>
      </div>
    </div>
  )
}

/** A grid of `CardSummary` items. Its children are `li` elements. */
export function CardGrid(props: ComponentProps<'ul'>) {
  // The spread comes last, so a `className` in the props replaces the grid's classes.
  return <ul className="grid grid-cols-1 gap-2.5 sm:grid-cols-2" {...props} />
}
