import { CheckIcon } from 'lucide-react'
import { PhotoUploader } from '@/components/listings/photos/PhotoUploader'
import { ThumbnailPanel } from '@/components/listings/photos/ThumbnailPanel'
import { MAX_LISTING_PHOTOS } from '@/lib/listings/photos/listing-photos'
import type { ListingPhotosState } from '@/lib/listings/photos/use-listing-photos'

type PhotosStepProps = {
  state: ListingPhotosState
  category: string
  /** The listing's title, for the preview of its tile. */
  title: string
  /** The listing's price, for the preview of its tile. */
  price: string
}

/** Everything about the pictures of a new listing: its thumbnail first, then its photos. */
export function PhotosStep({ state, category, title, price }: PhotosStepProps) {
  const { photos, thumbnail, onPhotosChange, onPhotosAdd, onPickThumbnail } = state
  return (
    <div className="grid grid-cols-1 gap-6">
      <ThumbnailPanel state={state} category={category} title={title} price={price} />
      <section className="grid gap-3">
        <div>
          <h2>Product Photos</h2>
          <p className="mt-0.5 text-ink-soft text-sm">
            Add up to {MAX_LISTING_PHOTOS} photos. Front is required for all listings. Back is required for
            Singles & Slabs. Optional extras: corners, edges, surface, damage, seal condition, or extra
            angles.
          </p>
        </div>
        <PhotoUploader photos={photos} onChange={onPhotosChange} onAdd={onPhotosAdd} category={category} />
      </section>
      {photos.length > 0 && (
        <section>
          <h3>Set listing thumbnail from a photo</h3>
          <div className="no-scrollbar -mx-1 mt-1.5 flex gap-2 overflow-x-auto p-1">
            {photos.map((photo, place) => {
              const isChosen = thumbnail?.isManual && thumbnail.file === photo.file
              return (
                <button
                  key={photo.url}
                  type="button"
                  aria-label={`Use photo ${place + 1} as thumbnail`}
                  aria-pressed={isChosen}
                  onClick={() => onPickThumbnail(photo.file)}
                  className="relative size-16 shrink-0 overflow-hidden rounded-sm aria-pressed:ring-2 aria-pressed:ring-gold"
                >
                  <img src={photo.url} alt="" className="size-full object-cover" />
                  {isChosen && (
                    <span className="absolute right-1 bottom-1 grid size-5 place-items-center rounded-full bg-gold text-on-gold">
                      <CheckIcon aria-hidden className="size-3.5" strokeWidth={3} />
                    </span>
                  )}
                </button>
              )
            })}
          </div>
        </section>
      )}
    </div>
  )
}
