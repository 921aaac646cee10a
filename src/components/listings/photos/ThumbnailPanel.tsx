import { CropIcon, ImageIcon, UploadIcon } from 'lucide-react'
import { useRef, useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Collapsible } from '@/components/ui/collapsible'
import { formatPrice } from '@/lib/base/format-price'
import { PHOTO_ACCEPT } from '@/lib/base/images/photo-types'
import { usePhotoCheck } from '@/lib/base/images/use-photo-check'
import type { ListingPhotosState } from '@/lib/listings/photos/use-listing-photos'
import { PhotoPicker } from './PhotoPicker'
import { readPhotoInput } from './read-photo-input'
import { ThumbnailCropper } from './ThumbnailCropper'

type ThumbnailPanelProps = { state: ListingPhotosState; category: string; title: string; price: string }

export function ThumbnailPanel({ state, category, title, price }: ThumbnailPanelProps) {
  const { photos, thumbnail, onPhotosAdd, onPickThumbnail } = state
  const upload = useRef<HTMLInputElement>(null)
  const [isCropperOpen, setIsCropperOpen] = useState(false)
  const check = usePhotoCheck(([photo]) => photo && onPickThumbnail(photo))

  function pickCustom(input: HTMLInputElement) {
    if (input.files?.length) check(readPhotoInput(input))
    else onPickThumbnail(null)
  }

  return (
    <section className="grid gap-3">
      <div>
        <div className="flex items-center justify-between gap-3">
          <h2>
            Listing Thumbnail <span className="text-gold">*</span>
          </h2>
          {thumbnail?.isManual && (
            <button type="button" className="link text-sm" onClick={() => onPickThumbnail(null)}>
              Reset
            </button>
          )}
        </div>
        <p className="mt-0.5 text-ink-soft text-sm">
          This image will appear on homepage, browse, search, and seller profile cards. Your full proof photos
          below stay separate for buyer inspection.
        </p>
      </div>
      <div className="grid grid-cols-[min(11rem,40%)_minmax(0,1fr)] gap-3">
        <div className="relative grid aspect-square place-items-center overflow-hidden rounded-md bg-surface inset-ring inset-ring-line">
          {thumbnail ? (
            <>
              <img src={thumbnail.url} alt="Listing thumbnail" className="size-full object-cover" />
              <Badge variant="overlay" className="absolute top-2 left-2 text-ink">
                {thumbnail.isManual ? 'Selected' : 'Auto'}
              </Badge>
            </>
          ) : (
            // Opens the photo picker itself, since it is the first thing that sellers see and tap.
            <PhotoPicker
              label="Upload a photo to set thumbnail"
              multiple
              required
              onPick={(files) => onPhotosAdd(files, category)}
              className="size-full place-content-center justify-items-center gap-2 px-3 text-center text-ink-soft text-sm hover:text-ink"
            >
              <ImageIcon aria-hidden className="size-7 text-gold" strokeWidth={1.75} />
              Upload a photo to set thumbnail
            </PhotoPicker>
          )}
        </div>
        <div className="flex max-w-60 flex-col justify-center gap-2">
          <Button className="px-2" disabled={photos.length === 0} onClick={() => setIsCropperOpen(true)}>
            <CropIcon aria-hidden />
            Adjust / Crop
          </Button>
          <Button className="px-2" onClick={() => upload.current?.click()}>
            <UploadIcon aria-hidden />
            Upload custom
          </Button>
          <input
            ref={upload}
            type="file"
            accept={PHOTO_ACCEPT}
            hidden
            onChange={(event) => pickCustom(event.currentTarget)}
          />
        </div>
      </div>
      <ThumbnailTips />
      {thumbnail && <TilePreview src={thumbnail.url} title={title} price={price} />}
      {/* Not loaded on demand: if that fails, some browsers only retry after a refresh, which loses the form. */}
      <ThumbnailCropper
        open={isCropperOpen}
        onOpenChange={setIsCropperOpen}
        sources={photos.map(({ url, role }) => ({ src: url, alt: `${role} photo` }))}
        onSave={(image) =>
          onPickThumbnail(new File([image], `thumbnail-${Date.now()}.jpg`, { type: 'image/jpeg' }))
        }
      />
    </section>
  )
}

function ThumbnailTips() {
  const tips = (
    <ul className="list-disc pl-5 text-ink-soft text-sm">
      <li>Use a centered close-up of the item</li>
      <li>Avoid excessive zoom</li>
      <li>Keep important card details visible</li>
      <li>Recommended: square or 4:5 image with balanced spacing</li>
    </ul>
  )
  return (
    <>
      <Collapsible title="Photo tips" className="md:hidden">
        <p className="mb-1 text-ink-soft text-sm">
          Use a clear, centered photo with important card details visible.
        </p>
        {tips}
      </Collapsible>
      <div className="hidden md:block">
        <h3 className="mb-1 text-sm">For best marketplace appearance:</h3>
        {tips}
      </div>
    </>
  )
}

/** The thumbnail as buyers will see it. */
function TilePreview({ src, title, price }: { src: string; title: string; price: string }) {
  const tile = (
    <div className="flex items-center gap-3">
      <div className="w-36 shrink-0 overflow-hidden rounded-md bg-surface inset-ring inset-ring-line/70">
        <img src={src} alt="" className="aspect-square w-full object-cover" />
        <div className="p-2.5">
          <p className="truncate font-[550] text-sm">{title || 'Listing title'}</p>
          <p className="price mt-0.5 truncate text-[1rem]">{price ? formatPrice(price) : '₱0'}</p>
        </div>
      </div>
      <p className="text-ink-soft text-sm">
        How it appears on homepage, browse, search, saved, and seller profile cards.
      </p>
    </div>
  )
  return (
    <>
      <Collapsible
        className="md:hidden"
        title={
          <span className="flex items-center gap-3 py-1">
            <img src={src} alt="" className="size-10 shrink-0 rounded-sm object-cover" />
            <span>
              Live preview
              <span className="block font-normal text-ink-soft text-sm">
                Preview how this appears in marketplace cards.
              </span>
            </span>
          </span>
        }
      >
        {tile}
      </Collapsible>
      <div className="hidden md:block">
        <h3 className="mb-1.5 text-sm">Live preview</h3>
        {tile}
      </div>
    </>
  )
}
