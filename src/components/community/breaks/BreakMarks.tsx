/*
 * Small pieces that draw a stream the same way in the feed and on a breaker's profile: a pulsing
 * dot, a thumbnail with a fallback icon, and a link to the stream.
 */
import { ExternalLinkIcon, RadioIcon } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import type { Break } from '@/lib/community/breaks/break-state'

/**
 * Hidden from screen readers, so text beside it has to carry the meaning, as the LIVE label on the
 * feed card does.
 */
export function LiveDot({ className }: { className?: string }) {
  return <span aria-hidden className={cn('size-2.5 shrink-0 animate-pulse rounded-full bg-bad', className)} />
}

type BreakThumbnailProps = { stream: Break; className: string; children?: ReactNode }

/**
 * The picture of a stream. It comes from a third-party server, which gets no referrer, and may have deleted
 * it.
 */
export function BreakThumbnail({ stream, className, children }: BreakThumbnailProps) {
  // Set when the image fails to load and kept for the life of this instance, so the radio icon
  // stays and the broken address is not tried again. A missing thumbnail_url shows the same icon.
  const [isBroken, setIsBroken] = useState(false)
  return (
    <div
      className={cn(
        'relative grid shrink-0 place-items-center overflow-hidden rounded-sm bg-ground',
        className,
      )}
    >
      {stream.thumbnail_url && !isBroken ? (
        <img
          src={stream.thumbnail_url}
          alt={stream.title}
          loading="lazy"
          referrerPolicy="no-referrer"
          onError={() => setIsBroken(true)}
          className="absolute size-full object-cover"
        />
      ) : (
        <RadioIcon aria-hidden className="size-6 text-ink-faint" />
      )}
      {children}
    </div>
  )
}

/**
 * Opens in a new tab. noopener and noreferrer keep the stream's site from getting a handle on this
 * window or the address of the page.
 */
export function WatchLink({ stream, children }: { stream: Break; children: string }) {
  return (
    <Button asChild variant="ghost" size="sm">
      <a href={stream.stream_url} target="_blank" rel="noopener noreferrer">
        <ExternalLinkIcon aria-hidden />
        {children}
      </a>
    </Button>
  )
}
