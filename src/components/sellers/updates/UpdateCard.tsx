/*
 * Draws one update, with a delete button for its owner, and brings it into view if a notification
 * led to it. `useHighlight` supplies the ref for scrolling and the flag for the ring. Deleting
 * changes nothing locally: it refetches the seller's list, and the card follows from the new row.
 */
import { useMutation, useQueryClient } from '@tanstack/react-query'
import { Trash2Icon } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import { signedCopyUrl } from '@/lib/base/images/image-urls'
import { usePictureCopy } from '@/lib/base/images/use-picture-copy'
import { formatTimeSince } from '@/lib/base/relative-time'
import { toast } from '@/lib/base/toast'
import { deleteUpdate, type SellerUpdate, sellerUpdatesQuery } from '@/lib/sellers/updates/update-queries'
import { typeMeta } from './update-types'

/**
 * Both times are in milliseconds. The ring comes on at 80 and goes off at 80 + 2400 = 2480.
 */
const SCROLL_AFTER = 80
const RING_FOR = 2400

export function UpdateCard({
  row,
  isOwn,
  highlighted,
}: {
  row: SellerUpdate
  isOwn: boolean
  highlighted: boolean
}) {
  const { ref, isRinged } = useHighlight(highlighted)
  const { label, icon: Icon, className } = typeMeta(row.update_type)
  // A row with `removed_at` is still drawn, but faint, with a badge and without the delete button.
  // The age is worked out when the card renders, so it doesn't advance by itself.
  return (
    <Panel
      asChild
      className={cn(
        'grid grid-cols-1 gap-2.5 transition-shadow duration-200',
        row.removed_at && 'text-ink-faint inset-ring-warn/55',
        isRinged && 'ring-2 ring-gold',
      )}
    >
      <article id={`update-${row.id}`} ref={ref}>
        <div className="flex items-center gap-2.5">
          <span className="grid size-9 shrink-0 place-items-center rounded-full bg-ink/8">
            <Icon aria-hidden className={cn('size-4.5', className)} />
          </span>
          <p className="flex flex-1 flex-wrap items-center gap-x-2 gap-y-1">
            <Badge className="uppercase tracking-wide">{label}</Badge>
            <time dateTime={row.created_at} className="text-ink-faint text-xs">
              {formatTimeSince(row.created_at, Date.now())}
            </time>
            {row.removed_at && <Badge tone="warn">Removed</Badge>}
          </p>
          {isOwn && !row.removed_at && <DeleteButton row={row} />}
        </div>
        <p className="wrap-anywhere whitespace-pre-line">{row.body}</p>
        {row.image_url && <UpdatePhoto src={row.image_url} />}
      </article>
    </Panel>
  )
}

/**
 * The photo of an update. Its height is fixed, so that a highlighted update stays in view. Its URL expires
 * after a year; then the photo is hidden.
 */
function UpdatePhoto({ src }: { src: string }) {
  const [hasFailed, setHasFailed] = useState(false)
  // Stands before the early return, because React needs the same hooks to run on every render.
  const picture = usePictureCopy(src, signedCopyUrl(src, 1200))
  if (hasFailed) return null
  return (
    <img
      {...picture}
      alt="Attached to this update"
      loading="lazy"
      onError={() => setHasFailed(true)}
      className="h-64 w-full rounded-sm bg-ink/5 object-contain sm:h-80"
    />
  )
}

function DeleteButton({ row }: { row: SellerUpdate }) {
  const queryClient = useQueryClient()
  const removal = useMutation({
    mutationFn: deleteUpdate,
    // Returning the promise keeps the mutation pending until the list has been refetched. Without
    // it the button would stop being busy while the deleted update still looked unchanged.
    onSuccess: () => {
      toast.success('Update removed')
      return queryClient.invalidateQueries(sellerUpdatesQuery(row.seller_id))
    },
  })
  return (
    <IconButton
      label="Delete update"
      className="-m-1.5"
      busy={removal.isPending}
      onClick={() => removal.mutate(row)}
    >
      <Trash2Icon />
    </IconButton>
  )
}

/**
 * Scrolls to the element that holds `ref` and rings it for a while. The caller has to attach the
 * ref, or only the ring appears.
 */
function useHighlight(isHighlighted: boolean) {
  const ref = useRef<HTMLElement>(null)
  const [isRinged, setIsRinged] = useState(false)
  useEffect(() => {
    if (!isHighlighted) return
    const start = setTimeout(() => {
      // With reduced motion the page jumps to the card instead of gliding. The setting is read
      // when the scroll starts.
      const isCalm = window.matchMedia('(prefers-reduced-motion: reduce)').matches
      ref.current?.scrollIntoView({ behavior: isCalm ? 'auto' : 'smooth', block: 'center' })
      setIsRinged(true)
    }, SCROLL_AFTER)
    // Counts from the same moment as the first timer, hence the sum.
    const end = setTimeout(() => setIsRinged(false), SCROLL_AFTER + RING_FOR)
    // Stops a card that has gone, or is no longer highlighted, from scrolling the page later.
    return () => {
      clearTimeout(start)
      clearTimeout(end)
    }
  }, [isHighlighted])
  // If the highlight ends while the ring is on, the cleanup has cancelled the timer that would
  // reset `isRinged`. The extra test removes the ring anyway.
  return { ref, isRinged: isHighlighted && isRinged }
}
