import type { ReactNode } from 'react'
import { LazyDialog } from '@/components/ui/lazy-dialog'
import { lazyOverlay } from '@/components/ui/lazy-part'
import type { ListingForSale } from '@/lib/deals/sales/record-sale'
import type { ReservableListing } from '@/lib/deals/sales/reservation'

// Each takes the button that opens its dialog. A dialog is loaded when first opened: most visitors open none.

const MakeOfferDialog = lazyOverlay(() => import('./offers/MakeOfferDialog'), 'MakeOfferDialog')
const MarkSoldDialog = lazyOverlay(() => import('./sales/MarkSoldDialog'), 'MarkSoldDialog')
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

export function Reserve({ listing, children }: { listing: ReservableListing; children: ReactNode }) {
  return (
    <LazyDialog trigger={children}>
      {(state) => <ReserveListingDialog listing={listing} {...state} />}
    </LazyDialog>
  )
}
