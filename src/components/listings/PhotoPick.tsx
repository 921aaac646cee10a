import type { ChangeEvent, ReactNode } from 'react'
import { cn } from '@/lib/cn'
import { isPhoto, PHOTO_ACCEPT, PHOTO_TYPE_ERROR } from '@/lib/images/photo-types'
import { toast } from '@/lib/toast'

type PhotoPickProps = {
  label: string
  multiple?: boolean
  onPick: (photos: File[]) => void
  className?: string
  children: ReactNode
}

/** An area that opens the photo picker; other files are left out. */
export function PhotoPick({ label, multiple, onPick, className, children }: PhotoPickProps) {
  function take({ target: input }: ChangeEvent<HTMLInputElement>) {
    const files = [...(input.files ?? [])]
    // So that the same file can be chosen again.
    input.value = ''
    const photos = files.filter(isPhoto)
    if (files.some((file) => file.type.startsWith('image/') && !isPhoto(file))) toast.error(PHOTO_TYPE_ERROR)
    if (photos.length > 0) onPick(photos)
  }

  return (
    <label
      className={cn(
        'relative grid aspect-square cursor-pointer place-items-center overflow-hidden rounded-md has-disabled:cursor-default has-focus-visible:outline-2 has-focus-visible:outline-gold',
        className,
      )}
    >
      {children}
      <input
        type="file"
        aria-label={label}
        accept={PHOTO_ACCEPT}
        multiple={multiple}
        className="sr-only"
        onChange={take}
      />
    </label>
  )
}
