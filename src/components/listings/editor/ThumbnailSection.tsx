import { UploadIcon } from 'lucide-react'
import { PhotoPicker } from '@/components/listings/photos/PhotoPicker'
import { Button } from '@/components/ui/button'
import { thumbUrl } from '@/lib/base/images/image-urls'
import type { ListingEdit } from '@/lib/listings/editor/use-listing-edit'
import { EditorSection } from './EditorSection'

export function ThumbnailSection({ photos }: { photos: ListingEdit['photos'] }) {
  const { thumbnail, storedThumbnail, onPickThumbnail } = photos
  const src = thumbnail?.url ?? thumbUrl(storedThumbnail)
  return (
    <EditorSection title="Listing Thumbnail">
      <div className="grid grid-cols-[7rem_minmax(0,1fr)] items-start gap-3.5">
        <PhotoPicker
          label="Choose a thumbnail"
          onPick={([photo]) => photo && onPickThumbnail(photo)}
          className="bg-surface inset-ring inset-ring-line"
        >
          {src ? (
            <img src={src} alt="Listing thumbnail" className="size-full object-cover" />
          ) : (
            <span className="grid justify-items-center gap-1.5 font-semibold text-gold text-sm">
              <UploadIcon aria-hidden className="size-6" />
              Upload
            </span>
          )}
        </PhotoPicker>
        <div className="grid justify-items-start gap-2.5">
          <p className="text-ink-soft text-sm">
            Upload a close-up cropped image (square or 4:5) for best marketplace display. This is shown on
            listing cards only. Original product photos stay untouched on the listing page.
          </p>
          {thumbnail?.isManual && (
            <Button size="sm" onClick={() => onPickThumbnail(null)}>
              Remove new thumbnail
            </Button>
          )}
        </div>
      </div>
    </EditorSection>
  )
}
