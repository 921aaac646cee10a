/*
 * Centres a labelled spinner in an area at least 60% of the viewport's height.
 */
import { Spinner } from '@/components/ui/spinner'

export function PageSpinner() {
  return (
    <div className="grid min-h-[60dvh] place-items-center">
      <Spinner label="Loading…" />
    </div>
  )
}
