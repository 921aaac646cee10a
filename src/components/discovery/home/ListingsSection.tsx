import type { LucideIcon } from 'lucide-react'
import type { RowLink } from '@/components/discovery/related/StripShell'
import { type ListingsFilter, useListings } from '@/lib/discovery/home/home-queries'
import { HRow } from './HRow'
import { LazySection } from './LazySection'

type ListingsSectionProps = {
  title: string
  icon: LucideIcon
  filter: ListingsFilter
  href?: RowLink
}

/** A row of listings that is loaded when it comes near the screen. */
export function LazyListings(props: ListingsSectionProps) {
  return (
    <LazySection name={props.title}>
      <ListingsSection {...props} />
    </LazySection>
  )
}

/** A row of listings. Hidden if it is empty or couldn't be loaded, since the page has others. */
export function ListingsSection({ title, icon, filter, href }: ListingsSectionProps) {
  const { data = [], isLoading } = useListings(filter)
  return <HRow title={title} icon={icon} items={data} loading={isLoading} href={href} />
}
