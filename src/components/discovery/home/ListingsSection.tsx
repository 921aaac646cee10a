import type { LucideIcon } from 'lucide-react'
import { LazyMount } from '@/components/ui/lazy-mount'
import { type ListingsFilter, useListings } from '@/lib/discovery/home/home-queries'
import { HRow, type RowLink, SectionPlaceholder } from './HRow'

type ListingsSectionProps = {
  title: string
  icon: LucideIcon
  filter: ListingsFilter
  href?: RowLink
}

/** A row of listings that is read when it comes near the screen. */
export function LazyListings(props: ListingsSectionProps) {
  return (
    <LazyMount minHeight={260} placeholder={<SectionPlaceholder />}>
      <ListingsSection {...props} />
    </LazyMount>
  )
}

/** One that cannot be read is left out, like an empty one: the page has others. */
export function ListingsSection({ title, icon, filter, href }: ListingsSectionProps) {
  const { data = [], isLoading } = useListings(filter)
  return <HRow title={title} icon={icon} items={data} loading={isLoading} href={href} />
}
