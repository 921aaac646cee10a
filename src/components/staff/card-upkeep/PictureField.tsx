/*
 * Shows a card picture, or a text in its place, with a button to choose another one. The button
 * clicks a hidden file input, the chosen files go through the photo check, and the first file that
 * comes back is read and handed to the parent. The parent owns the picture: this field changes
 * what it shows only when a new source is passed in.
 */
import { ImageUpIcon } from 'lucide-react'
import { type ChangeEvent, useRef } from 'react'
import { NoReportYet } from '@/components/audits/frame/blocks'
import { Button } from '@/components/ui/button'
import { PHOTO_ACCEPT } from '@/lib/base/images/photo-types'
import { usePhotoCheck } from '@/lib/base/images/use-photo-check'
import { failureMessage } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'
import { type CardPicture, readCardPicture } from '@/lib/staff/card-upkeep/card-picture'

type PictureFieldProps = {
  shown: string | null | undefined
  /** Shown while there is no picture. */
  empty: string
  /**
   * In pixels, since React adds that unit to a bare number in a style.
   */
  maxHeight: number
  onChoose: (picture: CardPicture) => void
}

export function PictureField({ shown, empty, maxHeight, onChoose }: PictureFieldProps) {
  const input = useRef<HTMLInputElement>(null)
  // An empty list leaves the file undefined, and nothing is read. If reading fails, the parent is
  // not called and the message appears as a toast, so the earlier picture stays.
  const check = usePhotoCheck(
    ([file]) => file && readCardPicture(file).then(onChoose, (error) => toast.error(failureMessage(error))),
  )

  function choose({ target }: ChangeEvent<HTMLInputElement>) {
    // Copies the files into an array before the input is cleared below, which empties its own
    // selection. A missing list becomes an empty array.
    check([...(target.files ?? [])])
    // Allows the same file to be chosen again.
    target.value = ''
  }

  return (
    <div className="grid grid-cols-1 gap-2">
      {shown ? (
        <img
          src={shown}
          alt="The card"
          className="mx-auto max-w-full rounded-sm object-contain"
          style={{ maxHeight }}
        />
      ) : (
        <NoReportYet>{empty}</NoReportYet>
      )}
      <input ref={input} type="file" accept={PHOTO_ACCEPT} aria-label="Card image" hidden onChange={choose} />
      <Button onClick={() => input.current?.click()}>
        <ImageUpIcon aria-hidden /> {shown ? 'Replace Image' : 'Upload Image'}
      </Button>
    </div>
  )
}
