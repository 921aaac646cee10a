/*
 * Renders the card details, chip, caption and links of a showcase item, leaving out whichever have
 * no value. With none left, `empty:hidden` takes the wrapper and its spacing out of the layout.
 */
import { Link } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import type { ShowcaseItem } from '@/lib/sellers/showcase/showcase-queries'

/** The details under an item's title, in the hero and in the sheet. */
export function ShowcaseFacts({ item, chip }: { item: ShowcaseItem; chip?: ReactNode }) {
  // Missing parts are dropped before joining, so a null `set_name` leaves no doubled dot, and with
  // all three missing the paragraph isn't rendered.
  const facts = [item.game, item.set_name, item.card_number].filter(Boolean).join(' · ')
  return (
    <div className="wrap-anywhere grid justify-items-start gap-2 empty:hidden">
      {facts && <p className="text-ink-soft text-sm">{facts}</p>}
      {chip}
      {item.caption && <p className="italic">“{item.caption}”</p>}
      {item.listing_id && (
        <Link to="/listing/$id" params={{ id: item.listing_id }} className="link text-sm">
          View linked listing →
        </Link>
      )}
      {item.auction_id && (
        <Link to="/auctions/$id" params={{ id: item.auction_id }} className="link text-sm">
          View auction →
        </Link>
      )}
    </div>
  )
}
