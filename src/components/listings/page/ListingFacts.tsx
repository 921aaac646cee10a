/*
 * Turns a listing's record into the descriptive part of its page, from the product details to the
 * delivery. The helpers from `listing-facts` supply the entries and much of the wording, and the
 * components here lay them out. Terms and payment vanish when their lists are empty, while
 * delivery stays and falls back to asking the buyer to contact the seller. Payment and delivery
 * share one row layout.
 */
import {
  CheckIcon,
  CreditCardIcon,
  FlagIcon,
  HandshakeIcon,
  type LucideIcon,
  MapPinIcon,
  TruckIcon,
} from 'lucide-react'
import type { ReactNode } from 'react'
import { MarketReferencesDisplay } from '@/components/catalogue/market-reference/MarketReferencesDisplay'
import { VerifiedMarketData } from '@/components/discovery/market/VerifiedMarketData'
import { Badge } from '@/components/ui/badge'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { CONDITIONS } from '@/data/marketplace'
import { labelOf } from '@/lib/listings/labels'
import {
  adviseOnCondition,
  describeShipping,
  listPaymentTerms,
  listProductDetails,
  listTerms,
  SAME_DAY,
} from '@/lib/listings/page/listing-facts'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'

/** The details that the seller filled in, from the card to the courier, and the product's verified sales. */
export function ListingFacts({ listing }: { listing: ListingRecord }) {
  // Labels serve as keys in the product details, so `listProductDetails` must not return the same
  // label twice. Text from the seller may hold long unbroken strings, which `wrap-anywhere`
  // breaks, and `whitespace-pre-line` keeps the line breaks of the description.
  return (
    <div className="-mt-3">
      <Section title="Product Details">
        <Panel>
          <DefinitionList>
            {listProductDetails(listing).map(({ label, value }) => (
              <Definition key={label} term={label}>
                <span className="wrap-anywhere">{value}</span>
              </Definition>
            ))}
          </DefinitionList>
        </Panel>
      </Section>
      {listing.description && (
        <Section title="Description">
          <p className="wrap-anywhere whitespace-pre-line text-ink-soft">{listing.description}</p>
        </Section>
      )}
      <VerifiedMarketData product={listing} />
      <div className="mt-3">
        <MarketReferencesDisplay refs={listing} />
      </div>
      <Section title="Condition">
        <p className="font-medium">{labelOf(CONDITIONS, listing.condition)}</p>
        <p className="text-ink-soft text-md">{adviseOnCondition(listing)}</p>
      </Section>
      <Terms listing={listing} />
      <Payment listing={listing} />
      <Delivery listing={listing} />
      {listing.is_suspicious && (
        <p className="mt-5 flex gap-2.5 rounded-md bg-bad/13 p-3 text-bad text-sm">
          <FlagIcon aria-hidden className="mt-px size-4.5 shrink-0" />
          This listing has been flagged by moderators. Please verify before transacting.
        </p>
      )}
    </div>
  )
}

function Terms({ listing }: { listing: ListingRecord }) {
  const terms = listTerms(listing)
  // An empty list would still leave its margin on the page and a list without items for screen
  // readers.
  if (terms.length === 0) return null
  // The text of a term is both its key and what marks it: the one equal to `SAME_DAY` gets the
  // gold badge. Comparing with the shared constant keeps the highlight working if that wording
  // changes.
  return (
    <ul aria-label="Terms" className="mt-5 flex flex-wrap gap-2">
      {terms.map((term) => (
        <li key={term}>
          <Badge tone={term === SAME_DAY ? 'gold' : 'neutral'} className="px-2.5 py-1 text-xs">
            <CheckIcon aria-hidden />
            {term}
          </Badge>
        </li>
      ))}
    </ul>
  )
}

function Payment({ listing }: { listing: ListingRecord }) {
  const terms = listPaymentTerms(listing)
  // Returning early also drops the "Payment" heading, which would otherwise stand above nothing.
  if (terms.length === 0) return null
  return (
    <Section title="Payment">
      <div className="grid gap-2">
        {terms.map(({ label, value }) => (
          <Row key={label} icon={CreditCardIcon} label={label}>
            {value}
          </Row>
        ))}
      </div>
    </Section>
  )
}

function Delivery({ listing }: { listing: ListingRecord }) {
  const { location, shipping_available, shipping_notes, meetup_available, meetup_locations } = listing
  // Two locations read "Mall, Station"; an empty array joins to an empty string, so the fallback
  // text appears instead. The contact line needs both shipping and meet-up to be off, and a
  // location may still stand above it. Shipping notes belong to the shipping row, so they don't
  // appear when shipping is off.
  return (
    <Section title="Shipping & Meet-up">
      <div className="grid gap-2">
        {location && (
          <Row icon={MapPinIcon} label="Location">
            {location}
          </Row>
        )}
        {shipping_available && (
          <Row icon={TruckIcon} label="Shipping">
            {describeShipping(listing)}
            {shipping_notes && (
              <span className="wrap-anywhere mt-1 block whitespace-pre-line font-normal text-ink-soft text-sm italic">
                {shipping_notes}
              </span>
            )}
          </Row>
        )}
        {meetup_available && (
          <Row icon={HandshakeIcon} label="Meet-up">
            {meetup_locations.join(', ') || 'Available — agree on a public location'}
          </Row>
        )}
        {!shipping_available && !meetup_available && (
          <p className="text-ink-soft">Contact seller to arrange delivery.</p>
        )}
      </div>
      <p className="mt-3 text-ink-faint text-sm">
        Always verify item condition before sending payment. Use trusted payment methods only.
      </p>
    </Section>
  )
}

/**
 * Renamed to `Icon` because JSX reads a lowercase tag as an HTML element, not as a component.
 */
function Row({ icon: Icon, label, children }: { icon: LucideIcon; label: string; children: ReactNode }) {
  return (
    <Panel className="flex items-center gap-3 py-2.5">
      <Icon aria-hidden className="size-5 shrink-0 text-ink-faint" />
      <div className="min-w-0">
        <p className="text-ink-faint text-xs">{label}</p>
        <div className="font-medium text-md">{children}</div>
      </div>
    </Panel>
  )
}
