import { Spinner } from '@/components/ui/spinner'

/** In a separate module, since the route needs it before the page's code has loaded. */
export function ListingLoading() {
  return (
    <p className="grid min-h-[50dvh] place-items-center">
      <Spinner label="Loading…" />
    </p>
  )
}
