import { Spinner } from '@/components/ui/spinner'

/** Apart from the page, since the route needs it before the page's own code is there. */
export function ListingLoading() {
  return (
    <p className="grid min-h-[50dvh] place-items-center">
      <Spinner label="Loading…" />
    </p>
  )
}
