import { ArrowLeftIcon, ArrowRightIcon, CameraIcon, CheckIcon, ImagesIcon } from 'lucide-react'
import type { ComponentProps } from 'react'
import { Badge } from '@/components/ui/badge'
import type { PhotoSource } from '@/lib/app/native/pick-native-photo'
import { cn } from '@/lib/base/cn'
import type { ListingPhoto } from '@/lib/listings/photos/listing-photos'
import { ROLE_LABEL } from '@/lib/listings/photos/listing-photos'
import { RemovePhotoButton } from './RemovePhotoButton'

export const photoTileButtonClass =
  'flex min-h-11 min-w-0 items-center justify-center gap-1.5 rounded-sm font-semibold text-gold text-sm transition-colors duration-150 not-aria-disabled:hover:bg-ink/9 aria-disabled:cursor-default! aria-disabled:opacity-35 [&_svg]:size-4.5 [&_svg]:shrink-0'

type PhotoTileProps = {
  photo: ListingPhoto
  isRequired: boolean
  isFirst: boolean
  isLast: boolean
  onRemove: () => void
  onMove: (by: -1 | 1) => void
  onReplace: (source: PhotoSource) => void
}

export function PhotoTile({
  photo,
  isRequired,
  isFirst,
  isLast,
  onRemove,
  onMove,
  onReplace,
}: PhotoTileProps) {
  const name = `${photo.role} photo`
  return (
    <li className="overflow-hidden rounded-md bg-surface inset-ring inset-ring-line/70">
      <div className="relative aspect-square">
        <img src={photo.url} alt={name} loading="lazy" decoding="async" className="size-full object-cover" />
        <Badge variant="overlay" className="absolute bottom-1 left-1 px-1.5 text-ink">
          {ROLE_LABEL[photo.role]}
          {isRequired && <CheckIcon aria-hidden className="text-good" />}
        </Badge>
        <RemovePhotoButton onClick={onRemove} />
      </div>
      <div className="grid grid-cols-2">
        <TileButton label="Move left" disabled={isFirst} onClick={() => onMove(-1)}>
          <ArrowLeftIcon aria-hidden />
        </TileButton>
        <TileButton label="Move right" disabled={isLast} onClick={() => onMove(1)}>
          <ArrowRightIcon aria-hidden />
        </TileButton>
        <TileButton label="Retake" onClick={() => onReplace('camera')}>
          <CameraIcon aria-hidden />
        </TileButton>
        <TileButton label="Replace from gallery" onClick={() => onReplace('gallery')}>
          <ImagesIcon aria-hidden />
        </TileButton>
      </div>
    </li>
  )
}

/**
 * A button that keeps keyboard focus when it becomes disabled, for example after it has moved a photo to the
 * end.
 */
function TileButton({
  label,
  disabled = false,
  onClick,
  ...props
}: ComponentProps<'button'> & { label: string }) {
  return (
    <button
      type="button"
      aria-label={label}
      title={label}
      aria-disabled={disabled || undefined}
      onClick={disabled ? undefined : onClick}
      className={cn(photoTileButtonClass, 'text-ink-soft')}
      {...props}
    />
  )
}
