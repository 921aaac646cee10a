import { Link } from '@tanstack/react-router'
import { ChevronRightIcon, type LucideIcon } from 'lucide-react'
import { ListingCard } from '@/components/listings/ListingCard'
import { ListingCardSkeleton } from '@/components/listings/ListingCardSkeleton'
import { HScroll } from '@/components/ui/h-scroll'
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
        <HScroll>
          {items.map((item) => (
            <li key={item.id} className={tileClass}>
              <ListingCard l={item} />
            </li>
          ))}
        </HScroll>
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
    <HScroll>
      {['a', 'b', 'c', 'd'].map((key) => (
        <li key={key} className={tileClass}>
          <ListingCardSkeleton />
        </li>
      ))}
    </HScroll>
  )
}
