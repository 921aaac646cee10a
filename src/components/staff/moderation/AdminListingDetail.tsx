import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { ArrowLeftIcon, ExternalLinkIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { SmartImage } from '@/components/ui/images/SmartImage'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { Section } from '@/components/ui/section'
import { Spinner } from '@/components/ui/spinner'
import { formatDateTime } from '@/lib/base/format-date'
import { formatPrice } from '@/lib/base/format-price'
import { listPictures } from '@/lib/staff/moderation/listing-pictures'
import { type AdminListing, adminListingQuery } from '@/lib/staff/moderation/moderation-queries'
import { type BackTarget, findBackTarget } from '@/lib/staff/moderation/return-map'
import { ListingBadges } from './ListingBadges'
import { ListingReports } from './ListingReports'
import { ModerationActions } from './ModerationActions'
import { SellerStanding } from './SellerStanding'
import { StoredFacts } from './StoredFacts'

const route = getRouteApi('/admin/listings/$id')

export function AdminListingDetail() {
  const { id } = route.useParams()
  const back = findBackTarget(route.useSearch().returnTo)
  const { data: listing, isPending, refetch } = useQuery(adminListingQuery(id))

  if (isPending) return <Spinner label="Loading…" />
  // The key clears the input, which must not carry over to the next listing.
  if (listing) return <ListingToJudge key={id} listing={listing} back={back} />
  return (
    <div className="grid justify-items-start gap-4">
      <BackButton back={back} />
      {listing === null ? <p>Listing not found.</p> : <QueryError onRetry={refetch} />}
    </div>
  )
}

function ListingToJudge({ listing, back }: { listing: AdminListing; back: BackTarget }) {
  return (
    <>
      <div className="mb-4 flex flex-wrap items-center justify-between gap-2">
        <BackButton back={back} />
        <Link
          to="/listing/$id"
          params={{ id: listing.id }}
          className="link flex items-center gap-1.5 text-sm"
        >
          View public page
          <ExternalLinkIcon aria-hidden className="size-4" />
        </Link>
      </div>
      <h1>{listing.title}</h1>
      <p className="price mt-1 mb-3 text-3xl">{formatPrice(listing.price)}</p>
      <ListingBadges listing={listing} />
      <Photos listing={listing} />
      <SellerStanding seller={listing.seller} />
      <StoredFacts listing={listing} />
      <LongText title="Description" text={listing.description} />
      <MarketReference listing={listing} />
      <LongText title="Moderation notes" text={listing.admin_notes} />
      <LongText title="Rejection reason" text={listing.rejection_reason} />
      <ListingReports listingId={listing.id} />
      <ModerationActions listing={listing} back={back} />
    </>
  )
}

function BackButton({ back }: { back: BackTarget }) {
  return (
    <Button size="sm" asChild>
      <Link to="/admin" search={{ tab: back.tab }}>
        <ArrowLeftIcon aria-hidden />
        Back to {back.label}
      </Link>
    </Button>
  )
}

function Photos({ listing }: { listing: AdminListing }) {
  return (
    <ul className="mt-4 grid grid-cols-2 gap-2.5 sm:grid-cols-3">
      {listPictures(listing).map(({ url, isThumbnail }, place) => (
        <li key={url}>
          <a href={url} target="_blank" rel="noreferrer" className="relative block">
            <SmartImage
              src={url}
              alt={`Photo ${place + 1}`}
              aspectRatio="3/4"
              rounded="rounded-md"
              priority
            />
            {isThumbnail && (
              <Badge variant="overlay" tone="gold" className="absolute bottom-2 left-2">
                Thumbnail
              </Badge>
            )}
          </a>
        </li>
      ))}
    </ul>
  )
}

function LongText({ title, text }: { title: string; text: string | null }) {
  if (!text) return null
  return (
    <Section title={title}>
      <p className="wrap-anywhere whitespace-pre-line">{text}</p>
    </Section>
  )
}

function MarketReference({ listing }: { listing: AdminListing }) {
  const { market_reference_php: amount, market_reference_label: label } = listing
  if (!listing.market_reference_enabled || amount === null) return null
  return (
    <Section title="Attached Holvane Market Reference">
      <Panel>
        <p className="price text-lg">
          ₱{amount.toLocaleString()}
          {label && ` · ${label}`}
        </p>
        {listing.market_reference_snapshot_at && (
          <p className="text-ink-faint text-sm">
            Snapshot {formatDateTime(listing.market_reference_snapshot_at)}
          </p>
        )}
      </Panel>
    </Section>
  )
}
