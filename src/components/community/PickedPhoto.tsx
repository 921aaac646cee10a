/*
 * Switches between a picker and a preview, depending on whether the parent holds a file. Picking
 * and removing only report through `onChange`; the display follows when the `file` prop changes.
 */
import { UploadIcon } from 'lucide-react'
import { useCallback } from 'react'
import { PhotoPicker } from '@/components/listings/photos/PhotoPicker'
import { RemovePhotoButton } from '@/components/listings/photos/RemovePhotoButton'

type PickedPhotoProps = {
  /** The accessible name of the picker, and the photo's `alt` text. */
  label: string
  emptyText: string
  file: File | null
  onChange: (file: File | null) => void
}

/** A square that takes one photo, and shows it until it is removed. */
export function PickedPhoto({ label, emptyText, file, onChange }: PickedPhotoProps) {
  // React runs the returned cleanup when the image unmounts or this callback changes, which frees
  // the object URL. Without `useCallback`, every render would revoke the URL and create another
  // for the same file.
  const showFile = useCallback(
    (image: HTMLImageElement) => {
      if (!file) return
      const url = URL.createObjectURL(file)
      image.src = url
      return () => URL.revokeObjectURL(url)
    },
    [file],
  )

  if (file) {
    return (
      <div className="relative aspect-square overflow-hidden rounded-md bg-surface">
        <img ref={showFile} alt={label} className="absolute inset-0 size-full object-cover" />
        <RemovePhotoButton onClick={() => onChange(null)} />
      </div>
    )
  }
  // An empty pick has no first photo and is reported as null.
  return (
    <PhotoPicker
      label={label}
      onPick={([photo]) => onChange(photo ?? null)}
      className="border border-ink-faint/60 border-dashed hover:bg-surface"
    >
      <span className="grid justify-items-center gap-1.5 px-2 text-center text-ink-soft text-xs">
        <UploadIcon aria-hidden className="size-5 text-gold" />
        {emptyText}
      </span>
    </PhotoPicker>
  )
}
