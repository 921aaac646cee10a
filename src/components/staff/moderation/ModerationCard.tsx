import { Link } from '@tanstack/react-router'
import {
  BadgeCheckIcon,
  BadgeDollarSignIcon,
  FlagIcon,
  FlameIcon,
  SparklesIcon,
  Trash2Icon,
} from 'lucide-react'
import { ActionButton } from '@/components/staff/ActionButton'
import { NotesDialog } from '@/components/staff/NotesDialog'
import { Badge } from '@/components/ui/badge'
import { SmartImage } from '@/components/ui/images/SmartImage'
import { Panel } from '@/components/ui/panel'
import { formatPrice } from '@/lib/base/format-price'
import { listPictures } from '@/lib/staff/moderation/listing-pictures'
import { moderate, removeListing, saveNotes } from '@/lib/staff/moderation/moderation-actions'
import type { ModeratedListing, ModerationTab } from '@/lib/staff/moderation/moderation-queries'
import { describePriceAnomaly } from '@/lib/staff/moderation/price-anomaly'
import { useStaffAction } from '@/lib/staff/staff-action'
import { ApproveButton } from './ApproveButton'
import { ListingBadges } from './ListingBadges'
import { RejectListingDialog } from './RejectListingDialog'
import { StrikeButton } from './StrikeButton'

/** One listing in the staff's lists, with the actions that don't need its details page. */
export function ModerationCard({ listing, tab }: { listing: ModeratedListing; tab: ModerationTab }) {
  const { seller } = listing
  const pictures = listPictures(listing)
  const [cover] = pictures
  const thumbnail = pictures.find(({ isThumbnail }) => isThumbnail)
  const priceAnomaly = describePriceAnomaly(listing.price_anomaly_score)
  const details = {
    to: '/admin/listings/$id',
    params: { id: listing.id },
    search: { returnTo: `marketplace-${tab}` },
  } as const

  return (
    <Panel asChild>
      <article aria-label={listing.title} className="grid grid-cols-1 gap-3">
        <div className="flex gap-3">
          <Link {...details} aria-hidden tabIndex={-1} className="grid w-20 shrink-0 content-start gap-2">
            <Picture url={cover?.url} />
            {thumbnail && thumbnail !== cover && (
              <span className="relative">
                <Picture url={thumbnail.url} />
                <Badge variant="overlay" className="absolute bottom-1 left-1 px-1.5">
                  Thumbnail
                </Badge>
              </span>
            )}
          </Link>
          <div className="min-w-0 flex-1">
            <h2 className="text-base">
              <Link {...details} className="line-clamp-2 hover:text-gold">
                {listing.title}
              </Link>
            </h2>
            <p className="price mt-0.5">{formatPrice(listing.price)}</p>
            {seller && (
              <p className="wrap-anywhere mt-0.5 text-ink-soft text-sm">
                by {seller.display_name} (@{seller.username}){' '}
                {seller.verified && (
                  <BadgeCheckIcon aria-label="Verified" className="-mt-0.5 inline size-4 text-good" />
                )}
              </p>
            )}
            <div className="mt-2 grid gap-2">
              <ListingBadges listing={listing}>
                {priceAnomaly && <Badge tone="bad">{priceAnomaly}</Badge>}
                {seller?.banned && <Badge tone="bad">User banned</Badge>}
                {seller?.shadow_banned && <Badge tone="bad">Shadow</Badge>}
                {listing.admin_notes && <Badge>Note</Badge>}
              </ListingBadges>
              <Link {...details} className="link w-fit text-sm">
                View details →
              </Link>
            </div>
          </div>
        </div>
        <Actions listing={listing} />
      </article>
    </Panel>
  )
}

const Picture = ({ url }: { url: string | undefined }) => (
  <SmartImage src={url} width={160} sizes="80px" aspectRatio="1" rounded="rounded-sm" />
)

function Actions({ listing }: { listing: ModeratedListing }) {
  const { run } = useStaffAction()
  const { status, is_suspicious, is_featured, is_trending } = listing
  return (
    <>
      <div className="flex flex-wrap gap-2">
        {status !== 'approved' && <ApproveButton listing={listing} />}
        {status !== 'rejected' && <RejectListingDialog listing={listing} />}
        {status !== 'sold' && (
          <ActionButton
            icon={BadgeDollarSignIcon}
            action={() => moderate(listing, { status: 'sold' }, 'Marked sold')}
          >
            Sold
          </ActionButton>
        )}
        <ActionButton
          icon={FlagIcon}
          action={() =>
            moderate(listing, { is_suspicious: !is_suspicious }, is_suspicious ? 'Unflagged' : 'Flagged')
          }
        >
          {is_suspicious ? 'Unflag' : 'Flag'}
        </ActionButton>
        <NotesDialog
          list="admin-listings"
          title="Admin notes"
          notes={listing.admin_notes}
          onSave={(notes) => run(saveNotes(listing, notes))}
        />
        <StrikeButton sellerId={listing.seller_id} listingId={listing.id} tone="danger">
          Strike
        </StrikeButton>
      </div>
      <div className="flex flex-wrap gap-2 border-line border-t pt-3">
        <ActionButton
          icon={SparklesIcon}
          tone={is_featured ? 'gold' : undefined}
          action={() =>
            moderate(
              listing,
              { is_featured: !is_featured },
              is_featured ? 'Unfeatured' : 'Featured on homepage',
            )
          }
        >
          {is_featured ? 'Unfeature' : 'Feature'}
        </ActionButton>
        <ActionButton
          icon={FlameIcon}
          tone={is_trending ? 'warn' : undefined}
          action={() =>
            moderate(
              listing,
              { is_trending: !is_trending },
              is_trending ? 'Removed from trending' : 'Marked trending',
            )
          }
        >
          {is_trending ? 'Untrend' : 'Trending'}
        </ActionButton>
        <ActionButton
          icon={Trash2Icon}
          tone="danger"
          className="ml-auto"
          action={() =>
            is_suspicious
              ? removeListing(
                  listing.id,
                  'Remove this scam listing permanently? This cannot be undone.',
                  'Scam listing removed',
                )
              : removeListing(listing.id, 'Delete this listing permanently?', 'Listing deleted')
          }
        >
          {is_suspicious ? 'Remove scam' : 'Delete'}
        </ActionButton>
      </div>
    </>
  )
}
