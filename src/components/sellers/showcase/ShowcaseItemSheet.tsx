/*
 * Shows one showcase item in a dialog, with its pictures, its facts and, if `editable`, buttons to
 * pin or remove it. The parent controls the sheet: it is open exactly while `item` is set. Both
 * buttons send their change through `useShowcaseChange` and leave it to the parent to pass the
 * updated item, or none.
 */
import { PinIcon, PinOffIcon, Trash2Icon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { deleteShowcaseItem, type ShowcaseItem, setFeatured } from '@/lib/sellers/showcase/showcase-queries'
import { useShowcaseChange } from '@/lib/sellers/showcase/use-showcase-change'
import { ShowcaseFacts } from './ShowcaseFacts'
import { GrailBadge, ShowcaseLabelChip } from './ShowcaseLabelChip'
import { ShowcasePicture } from './ShowcasePicture'

type ShowcaseItemSheetProps = {
  /** The item to show. Without one, the sheet is closed. */
  item: ShowcaseItem | undefined
  editable: boolean
  /**
   * Called on a request to close, and must clear `item`: the dialog is rendered with `open` fixed
   * to true, so it can't close by itself.
   */
  onClose: () => void
}

const FACES = ['front', 'back'] as const

export function ShowcaseItemSheet({ item, editable, onClose }: ShowcaseItemSheetProps) {
  // Unmounts the whole dialog, so the next item opened after closing starts on its front again.
  if (!item) return null
  // A featured item gets no label chip here, because `Faces` already marks its picture with the
  // Grail badge.
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent title={<span className="wrap-anywhere">{item.title}</span>}>
        <DialogBody>
          <Faces item={item} />
          <ShowcaseFacts item={item} chip={!item.is_featured && <ShowcaseLabelChip label={item.label} />} />
        </DialogBody>
        {editable && <OwnerActions item={item} />}
      </DialogContent>
    </Dialog>
  )
}

/**
 * Shows one side at a time. The chips to switch sides appear only with a back picture, so an item
 * without one opens on its front and stays there.
 */
function Faces({ item }: { item: ShowcaseItem }) {
  const [face, setFace] = useState<(typeof FACES)[number]>('front')
  return (
    <>
      <div className="relative mx-auto aspect-4/5 w-full max-w-[38dvh] shrink-0 overflow-hidden rounded-md bg-ink/5">
        <ShowcasePicture
          src={face === 'front' ? item.image_url : item.back_image_url}
          alt={`${item.title}, ${face}`}
          width={1400}
        />
        {item.is_featured && (
          <span className="absolute top-2 left-2 flex">
            <GrailBadge />
          </span>
        )}
      </div>
      {item.back_image_url && (
        <ChipRow wrap aria-label="Side" className="justify-center">
          {FACES.map((choice) => (
            <Chip
              key={choice}
              selected={choice === face}
              onClick={() => setFace(choice)}
              className="uppercase"
            >
              {choice}
            </Chip>
          ))}
        </ChipRow>
      )}
    </>
  )
}

/** The owner's actions for an item. Removing it also closes the sheet, since the item leaves the list. */
function OwnerActions({ item }: { item: ShowcaseItem }) {
  // The new flag and the message both follow the item as last rendered: for a pinned item this
  // sends false and returns "Removed from featured".
  const pin = useShowcaseChange(item.user_id, async () => {
    await setFeatured(item.id, !item.is_featured)
    return item.is_featured ? 'Removed from featured' : 'Pinned as Featured Grail'
  })
  const removal = useShowcaseChange(item.user_id, async () => {
    await deleteShowcaseItem(item.id)
    return 'Removed'
  })
  // Each button is disabled while the other's change is pending, so pinning and removing can't
  // overlap. Cancelling the confirmation short-circuits, and nothing is sent.
  return (
    <DialogFooter className="*:px-3">
      <Button variant="ghost" busy={pin.isPending} disabled={removal.isPending} onClick={() => pin.mutate()}>
        {item.is_featured ? <PinOffIcon aria-hidden /> : <PinIcon aria-hidden />}
        {item.is_featured ? 'Unpin Grail' : 'Pin as Grail'}
      </Button>
      <Button
        busy={removal.isPending}
        disabled={pin.isPending}
        onClick={() => window.confirm('Remove from showcase?') && removal.mutate()}
      >
        <Trash2Icon aria-hidden />
        Remove
      </Button>
    </DialogFooter>
  )
}
