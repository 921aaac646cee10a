import { Link } from '@tanstack/react-router'
import { ChevronRightIcon, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { ListingCard } from '@/components/listings/ListingCard'
import { ListingCardSkeleton } from '@/components/listings/ListingCardSkeleton'
import { Section } from '@/components/ui/section'
import { Skeleton } from '@/components/ui/skeleton'
import { cn } from '@/lib/base/cn'
import type { ListingCardData } from '@/lib/listings/listing-card-data'

export type RowLink = { to: string; search?: Record<string, string> }

type HRowProps = {
  title: string
  icon: LucideIcon
  items: readonly ListingCardData[]
  loading?: boolean
  /** Where "See all" leads. */
  href?: RowLink
}

/** Listings side by side, under a title; nothing when there are none. */
export function HRow({ title, icon: Icon, items, loading = false, href }: HRowProps) {
  if (!loading && items.length === 0) return null
  return (
    <Section
      className={rowClass}
      title={
        <span className="flex items-center gap-2">
          <Icon aria-hidden className="size-4.5 text-gold" />
          {title}
        </span>
      }
      action={
        href && (
          <Link {...href} className="inline-flex items-center">
            See all
            <span className="sr-only">: {title}</span>
            <ChevronRightIcon aria-hidden className="size-4" />
          </Link>
        )
      }
    >
      {loading ? (
        <SkeletonTiles />
      ) : (
        <Tiles>
          {items.map((item) => (
            <li key={item.id} className={tileClass}>
              <ListingCard l={item} />
            </li>
          ))}
        </Tiles>
      )}
    </Section>
  )
}

/** Stands for a row whose time has not come, and is exactly as high. */
export function SectionPlaceholder() {
  return (
    <div aria-hidden className={cn('pointer-events-none', rowClass)}>
      <div className="mb-2.5 flex h-7 items-center">
        <Skeleton className="h-4.5 w-36" />
      </div>
      <SkeletonTiles />
    </div>
  )
}

const rowClass = 'mt-7'
const tileClass = 'w-41 shrink-0 snap-start sm:w-48'

function SkeletonTiles() {
  return (
    <Tiles>
      {['a', 'b', 'c', 'd'].map((key) => (
        <li key={key} className={tileClass}>
          <ListingCardSkeleton />
        </li>
      ))}
    </Tiles>
  )
}

/** Fingers need no scroll bar; a mouse without a sideways wheel does. `relative` keeps hidden texts of the tiles inside. */
function Tiles({ children }: { children: ReactNode }) {
  return (
    <ul className="relative -mx-4 no-scrollbar pointer-fine:scrollbar-thin flex snap-x scroll-px-4 gap-3 overflow-x-auto px-4 pointer-fine:pb-2">
      {children}
    </ul>
  )
}
