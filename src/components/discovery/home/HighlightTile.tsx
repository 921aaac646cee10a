/*
 * Provides the linked tile for market highlights and a picture box that can stand inside it or
 * elsewhere. The tile puts an optional picture beside a heading and the caller's content. The
 * picture box shows either an image or an icon in the same frame.
 */
import { Link } from '@tanstack/react-router'
import { ChevronRightIcon, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'

type HighlightTileProps = {
  /**
   * Spread onto the link. `params` fills the placeholders of a route, such as the id in
   * '/listing/$id'.
   */
  link: { to: string; params?: Record<string, string> }
  icon: LucideIcon
  heading: string
  /**
   * If left out, the text column becomes the first child and gets a little left padding through
   * `first:pl-1`.
   */
  picture?: ReactNode
  className?: string
  children: ReactNode
}

/** A highlight of the market. The whole tile is a link to it. */
export function HighlightTile({
  link,
  icon: Icon,
  heading,
  picture,
  className,
  children,
}: HighlightTileProps) {
  return (
    <Panel
      asChild
      className={cn(
        'flex min-w-0 items-center gap-3 p-2.5 transition-colors duration-150 hover:bg-raised',
        className,
      )}
    >
      <Link {...link}>
        {picture}
        <div className="grid min-w-0 flex-1 grid-cols-1 gap-0.5 first:pl-1">
          <p className="flex items-center gap-1.5 font-semibold text-gold-light text-xs">
            <Icon aria-hidden className="size-3.5 shrink-0" />
            {heading}
            <ChevronRightIcon aria-hidden className="ml-auto size-4 shrink-0 text-ink-faint" />
          </p>
          {children}
        </div>
      </Link>
    </Panel>
  )
}

type TilePictureProps = { src?: string | null; alt?: string; fallback: LucideIcon; className: string }

/**
 * The image is positioned absolutely and takes no space, so `className` has to set the size of the
 * box, as 'size-12' does. A null, undefined or empty `src` shows the icon instead. The empty
 * default `alt` marks the image as decorative.
 */
export function TilePicture({ src, alt = '', fallback: Icon, className }: TilePictureProps) {
  return (
    <span
      className={cn(
        'relative grid shrink-0 place-items-center overflow-hidden rounded-sm bg-ground',
        className,
      )}
    >
      {src ? (
        <img src={src} alt={alt} loading="lazy" className="absolute size-full object-contain" />
      ) : (
        <Icon aria-hidden className="size-5 text-ink-faint" />
      )}
    </span>
  )
}
