import { Link } from '@tanstack/react-router'
import { ChevronRightIcon, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { ListingCardSkeleton } from '@/components/listings/ListingCardSkeleton'
import { HScroll } from '@/components/ui/h-scroll'
import { Section } from '@/components/ui/section'
import { cn } from '@/lib/base/cn'

export type RowLink = { to: string; search?: Record<string, string | undefined> }

type FeedSectionProps = {
  title: string
  icon: LucideIcon
  /** The page that "See all" opens. */
  href?: RowLink
  /** Shown if there is no `href`. */
  aside?: ReactNode
  children: ReactNode
}

/** A section of a long page. It has its own margin, so that a hidden one leaves no gap. */
export function FeedSection({ title, icon: Icon, href, aside, children }: FeedSectionProps) {
  const seeAll = href && (
    <Link {...href} className="inline-flex items-center">
      See all
      <span className="sr-only">: {title}</span>
      <ChevronRightIcon aria-hidden className="size-4" />
    </Link>
  )
  return (
    <Section
      className="mt-7"
      title={
        <span className="flex items-center gap-2">
          <Icon aria-hidden className="size-4.5 shrink-0 text-gold" />
          {title}
        </span>
      }
      action={seeAll || aside}
    >
      {children}
    </Section>
  )
}

type StripShellProps = Omit<FeedSectionProps, 'aside'> & {
  loading: boolean
  empty: boolean
  /** The placeholder of one tile, if the tiles aren't listings. */
  skeleton?: ReactNode
}

/** Tiles side by side under a title. Hidden if there are none. Its children are `StripTile`s. */
export function StripShell({ loading, empty, skeleton, children, ...heading }: StripShellProps) {
  if (!loading && empty) return null
  return (
    <FeedSection {...heading}>
      {loading ? <SkeletonTiles tile={skeleton} /> : <HScroll>{children}</HScroll>}
    </FeedSection>
  )
}

export const listingTileClass = 'w-41 sm:w-48'

export function StripTile({ className, children }: { className?: string; children: ReactNode }) {
  return <li className={cn('grid shrink-0 snap-start grid-cols-1', className)}>{children}</li>
}

export function SkeletonTiles({ tile }: { tile?: ReactNode }) {
  return (
    <HScroll>
      {['a', 'b', 'c', 'd'].map((key) => (
        <StripTile key={key} className={tile ? 'grid-cols-none' : listingTileClass}>
          {tile ?? <ListingCardSkeleton />}
        </StripTile>
      ))}
    </HScroll>
  )
}
