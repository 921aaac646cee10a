import { InfoIcon, TriangleAlertIcon } from 'lucide-react'
import { cn } from '@/lib/base/cn'
import type { ListingEdit } from '@/lib/listings/editor/use-listing-edit'

/** Says what happens when the changes are saved. Shown as soon as there are any. */
export function EditNotice({ edit, isAdmin }: { edit: ListingEdit; isAdmin: boolean }) {
  const { changed, needsReview } = edit
  const Icon = needsReview ? TriangleAlertIcon : InfoIcon
  return (
    <div role="status">
      {changed.length > 0 && (
        <div
          className={cn(
            'mt-4 flex gap-3 rounded-md p-3.5 text-md',
            needsReview ? 'bg-warn/13 text-warn' : 'bg-info/13 text-info',
          )}
        >
          <Icon aria-hidden className="size-5 shrink-0" />
          <div className="min-w-0">
            <p className="font-semibold">
              {needsReview
                ? 'This will require re-approval'
                : isAdmin
                  ? 'Admin edit — applied immediately'
                  : 'Minor edit — stays active'}
            </p>
            <p className="wrap-anywhere text-ink-soft text-sm">Changed: {changed.join(', ')}</p>
          </div>
        </div>
      )}
    </div>
  )
}
