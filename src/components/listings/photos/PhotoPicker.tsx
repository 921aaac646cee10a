import type { ChangeEvent, ReactNode } from 'react'
import { useEarlyInput } from '@/components/ui/use-early-input'
import { cn } from '@/lib/base/cn'
import { PHOTO_ACCEPT } from '@/lib/base/images/photo-types'
import { usePhotoCheck } from '@/lib/base/images/use-photo-check'
import { readPhotoInput } from './read-photo-input'

type PhotoPickerProps = {
  label: string
  multiple?: boolean
  required?: boolean
  onPick: (photos: File[]) => void
  className?: string
  children: ReactNode
}

/** An area that opens the photo picker. Files that aren't photos are ignored. */
export function PhotoPicker({ label, multiple, required, onPick, className, children }: PhotoPickerProps) {
  const check = usePhotoCheck(onPick)
  const take = ({ currentTarget: input }: ChangeEvent<HTMLInputElement>) => check(readPhotoInput(input))

  return (
    <label
      className={cn(
        'relative grid aspect-square cursor-pointer place-items-center overflow-hidden rounded-md has-disabled:cursor-default has-focus-visible:outline-2 has-focus-visible:outline-gold',
        className,
      )}
    >
      {children}
      <input
        ref={useEarlyInput<HTMLInputElement>()}
        type="file"
        aria-label={label}
        accept={PHOTO_ACCEPT}
        multiple={multiple}
        required={required}
        className="sr-only"
        onChange={take}
      />
    </label>
  )
}
