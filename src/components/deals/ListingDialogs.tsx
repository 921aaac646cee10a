import { lazy, type ReactNode } from 'react'
import { LazyDialog } from '@/components/ui/lazy-dialog'
import type { ListingForSale } from '@/lib/deals/sales/record-sale'
import type { ReservableListing } from '@/lib/deals/sales/reservation'

// Each takes the button that opens its dialog. Most who look at a listing open none, and so load none.

const MakeOfferDialog = lazy(() =>
  import('./offers/MakeOfferDialog').then((module) => ({ default: module.MakeOfferDialog })),
)
const MarkSoldDialog = lazy(() =>
  import('./sales/MarkSoldDialog').then((module) => ({ default: module.MarkSoldDialog })),
)
const ReserveListingDialog = lazy(() =>
  import('./sales/ReserveListingDialog').then((module) => ({ default: module.ReserveListingDialog })),
)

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

export function Reserve({ listing, children }: { listing: ReservableListing; children: ReactNode }) {
  return (
    <LazyDialog trigger={children}>
      {(state) => <ReserveListingDialog listing={listing} {...state} />}
    </LazyDialog>
  )
}
