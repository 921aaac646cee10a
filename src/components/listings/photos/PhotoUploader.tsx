import { CameraIcon, ImagesIcon } from 'lucide-react'
import { type ChangeEvent, useRef, useState } from 'react'
import { Panel } from '@/components/ui/panel'
import { type PhotoSource, pickNativePhoto } from '@/lib/app/native/pick-native-photo'
import { PHOTO_ACCEPT } from '@/lib/base/images/photo-types'
import { usePhotoCheck } from '@/lib/base/images/use-photo-check'
import {
  backRequired,
  computeRole,
  type ListingPhoto,
  MAX_LISTING_PHOTOS,
  missingRoles,
  movePhoto,
  ROLE_LABEL,
  removePhoto,
  replacePhoto,
  requiredRoles,
} from '@/lib/listings/photos/listing-photos'
import { PhotoGuidance } from './PhotoGuidance'
import { PhotoTile, photoTileButtonClass } from './PhotoTile'
import { filterPhotos, readPhotoInput } from './read-photo-input'

type PhotoUploaderProps = {
  photos: readonly ListingPhoto[]
  /** Called with the whole new list. The parent has to free removed photos with `releasePhotos`. */
  onChange: (photos: ListingPhoto[]) => void
  onAdd: (files: readonly File[], category: string) => void
  category: string
}

export function PhotoUploader({ photos, onChange, onAdd, category }: PhotoUploaderProps) {
  const camera = useRef<HTMLInputElement>(null)
  const gallery = useRef<HTMLInputElement>(null)
  const list = useRef<HTMLUListElement>(null)
  /** The id of the photo to replace with the chosen one, or `null` to add the chosen one. */
  const replaced = useRef<string | null>(null)
  /** Blocks a second tap, since the phone's camera takes a moment to open. */
  const isCameraOpening = useRef(false)
  const [news, setNews] = useState('')
  const required = requiredRoles(category)
  const nextRole = computeRole(photos, category)

  const check = usePhotoCheck<string | null>((chosen, oldId) => {
    const [first] = chosen
    // The old photo may have been moved or removed in the meantime.
    const at = photos.findIndex(({ id }) => id === oldId)
    if (!oldId) onAdd(chosen, category)
    else if (first && at !== -1) onChange(replacePhoto(photos, at, first))
  })

  async function pick(source: PhotoSource, oldId: string | null) {
    if (isCameraOpening.current) return
    isCameraOpening.current = true
    const native = await pickNativePhoto(source)
    isCameraOpening.current = false
    replaced.current = oldId
    if (native.result === 'picked') return check(filterPhotos([native.file]), oldId)
    const input = source === 'camera' ? camera.current : gallery.current
    if (native.result === 'cancelled' || !input) return
    input.multiple = source === 'gallery' && !oldId
    input.click()
  }

  const takeChosen = ({ currentTarget }: ChangeEvent<HTMLInputElement>) =>
    check(readPhotoInput(currentTarget), replaced.current)

  function remove(at: number) {
    // Moves focus to the list, since the focused button disappears with the photo.
    list.current?.focus()
    onChange(removePhoto(photos, at, category))
    setNews('Photo removed')
  }

  function move(from: number, to: number) {
    onChange(movePhoto(photos, from, to, category))
    setNews(`Photo moved to place ${to + 1} of ${photos.length}`)
  }

  return (
    <div className="grid gap-3">
      <RequiredPhotos photos={photos} category={category} />
      <p className="text-ink-faint text-sm">
        Holvane uses your camera and photo gallery only to upload listing photos for the card you're selling.
        You can revoke access anytime in your device settings.
      </p>
      <ul ref={list} tabIndex={-1} aria-label="Photos" className="grid grid-cols-3 gap-2">
        {photos.map((photo, place) => (
          <PhotoTile
            key={photo.url}
            photo={photo}
            isRequired={required.includes(photo.role)}
            isFirst={place === 0}
            isLast={place === photos.length - 1}
            onRemove={() => remove(place)}
            onMove={(by) => move(place, place + by)}
            onReplace={(source) => pick(source, photo.id)}
          />
        ))}
        {photos.length < MAX_LISTING_PHOTOS && (
          <li className="flex min-h-44 flex-col justify-end rounded-md border border-line border-dashed p-1">
            <p className="my-auto text-center font-semibold text-sm">
              {ROLE_LABEL[nextRole]}
              {required.includes(nextRole) && ' *'}
            </p>
            <button
              type="button"
              data-missing={required.includes(nextRole) || undefined}
              className={photoTileButtonClass}
              onClick={() => pick('camera', null)}
            >
              <CameraIcon aria-hidden />
              Take
            </button>
            <button type="button" className={photoTileButtonClass} onClick={() => pick('gallery', null)}>
              <ImagesIcon aria-hidden />
              Gallery
            </button>
          </li>
        )}
      </ul>
      <p role="status" className="sr-only">
        {news}
      </p>
      <PhotoGuidance count={photos.length} max={MAX_LISTING_PHOTOS} category={category} />
      <input
        ref={camera}
        type="file"
        accept={PHOTO_ACCEPT}
        capture="environment"
        hidden
        onChange={takeChosen}
      />
      <input ref={gallery} type="file" accept={PHOTO_ACCEPT} hidden onChange={takeChosen} />
    </div>
  )
}

function RequiredPhotos({ photos, category }: Pick<PhotoUploaderProps, 'photos' | 'category'>) {
  const join = (roles: ReturnType<typeof requiredRoles>, separator: string) =>
    roles.map((role) => ROLE_LABEL[role]).join(separator)
  const required = join(requiredRoles(category), ' + ')
  const missing = missingRoles(photos, category)
  return (
    <Panel role="status" className="text-md">
      {missing.length === 0 ? (
        <p className="font-semibold text-good">✓ Required photos added ({required})</p>
      ) : (
        <p>
          Required: <strong className="font-semibold">{required}</strong> — still missing:{' '}
          <strong className="font-semibold text-warn">{join(missing, ', ')}</strong>
        </p>
      )}
      <p className="mt-0.5 text-ink-soft text-sm">
        {backRequired(category)
          ? 'Singles & Slabs need both Front and Back.'
          : 'Front photo required. Back & extras are optional.'}{' '}
        Add up to {MAX_LISTING_PHOTOS} photos total.
      </p>
    </Panel>
  )
}
