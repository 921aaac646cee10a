/*
 * Connects buttons about a listing to dialogs whose code is fetched on demand. A caller passes its
 * own button as `children`, which becomes the trigger of a `LazyDialog`. That component hands its
 * state to a render function, which spreads it into the dialog next to the listing.
 */
import type { ReactNode } from 'react'
import { LazyDialog } from '@/components/ui/lazy-dialog'
import { lazyOverlay } from '@/components/ui/lazy-part'
import type { ListingForSale } from '@/lib/deals/sales/record-sale'
import type { ReservableListing } from '@/lib/deals/sales/reservation'

// The components below take the button that opens their dialog. The dialogs are loaded when they first open,
// since most visitors open none.

const MakeOfferDialog = lazyOverlay(() => import('./offers/MakeOfferDialog'), 'MakeOfferDialog')
const MarkSoldDialog = lazyOverlay(() => import('./sales/MarkSoldDialog'), 'MarkSoldDialog')
/**
 * Each `import()` stays inside a function, since a direct call would start loading the dialog as
 * soon as this module runs.
 */
const ReserveListingDialog = lazyOverlay(() => import('./sales/ReserveListingDialog'), 'ReserveListingDialog')

export function MakeOffer({ listing, children }: { listing: ListingForSale; children: ReactNode }) {
  return (
    <LazyDialog trigger={children}>{(state) => <MakeOfferDialog listing={listing} {...state} />}</LazyDialog>
  )
}

export function MarkSold({ listing, children }: { listing: ListingForSale; children: ReactNode }) {
  return (
    <LazyDialog trigger={children}>{(state) => <MarkSoldDialog listing={listing} {...state} />}</LazyDialog>
  )
}

/**
 * Takes a `ReservableListing`, whereas the other two dialogs share `ListingForSale`.
 */
export function Reserve({ listing, children }: { listing: ReservableListing; children: ReactNode }) {
  return (
    <LazyDialog trigger={children}>
      {(state) => <ReserveListingDialog listing={listing} {...state} />}
    </LazyDialog>
  )
}
