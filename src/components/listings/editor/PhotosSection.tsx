import { ImagePlusIcon } from 'lucide-react'
import { type ReactNode, useRef } from 'react'
import { PhotoPicker } from '@/components/listings/photos/PhotoPicker'
import { RemovePhotoButton } from '@/components/listings/photos/RemovePhotoButton'
import { Badge } from '@/components/ui/badge'
import { thumbUrl } from '@/lib/base/images/image-urls'
import { toast } from '@/lib/base/toast'
import type { ListingEdit } from '@/lib/listings/editor/use-listing-edit'
import { MAX_EDITED_PHOTOS } from '@/lib/listings/photos/listing-photos'
import { EditorSection } from './EditorSection'

export function PhotosSection({ photos }: { photos: ListingEdit['photos'] }) {
  const { all, removed } = photos
  const list = useRef<HTMLUListElement>(null)

  function remove(id: string) {
    // Moves focus to the list, since the focused button disappears with the photo.
    list.current?.focus()
    photos.remove(id)
  }

  function restore(id: string) {
    if (all.length < MAX_EDITED_PHOTOS) photos.restore(id)
    else toast.error(`A listing has at most ${MAX_EDITED_PHOTOS} photos. Remove another one first.`)
  }

  return (
    <EditorSection title="Photos" action={`${all.length}/${MAX_EDITED_PHOTOS} photos`}>
      <ul ref={list} tabIndex={-1} aria-label="Photos" className="grid grid-cols-3 gap-2 outline-none">
        {all.map((photo, place) => (
          <PhotoItem
            key={photo.id}
            src={'url' in photo ? photo.url : thumbUrl(photo.image_url)}
            place={place}
            onRemove={() => remove(photo.id)}
          >
            {'url' in photo && (
              <Badge variant="overlay" tone="gold" className="absolute bottom-1 left-1">
                NEW
              </Badge>
            )}
          </PhotoItem>
        ))}
        {all.length < MAX_EDITED_PHOTOS && (
          <li>
            <PhotoPicker
              label="Add photos"
              multiple
              onPick={photos.add}
              className="border border-line border-dashed font-semibold text-gold text-sm"
            >
              <span className="grid justify-items-center gap-1.5">
                <ImagePlusIcon aria-hidden className="size-6" />
                Add photos
              </span>
            </PhotoPicker>
          </li>
        )}
      </ul>
      {removed.length > 0 && (
        <div className="mt-3">
          <p className="text-ink-soft text-sm">Removed (tap to restore):</p>
          <div className="mt-1.5 flex flex-wrap gap-2">
            {removed.map(({ id, image_url }) => (
              <button
                key={id}
                type="button"
                aria-label="Restore photo"
                onClick={() => restore(id)}
                className="size-14 overflow-hidden rounded-sm opacity-50 hover:opacity-80"
              >
                <img src={thumbUrl(image_url) ?? undefined} alt="" className="size-full object-cover" />
              </button>
            ))}
          </div>
        </div>
      )}
    </EditorSection>
  )
}

type PhotoItemProps = { src: string | null; place: number; onRemove: () => void; children?: ReactNode }

function PhotoItem({ src, place, onRemove, children }: PhotoItemProps) {
  const name = `photo ${place + 1}`
  return (
    <li className="relative aspect-square overflow-hidden rounded-md bg-surface">
      <img src={src ?? undefined} alt={name} className="size-full object-cover" />
      {children}
      <RemovePhotoButton onClick={onRemove} />
    </li>
  )
}
