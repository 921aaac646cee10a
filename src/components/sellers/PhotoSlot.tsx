import { ImagePlusIcon, Trash2Icon } from 'lucide-react'
import type { ChangeEvent } from 'react'
import { useFieldControl } from '@/components/ui/field-context'
import { Spinner } from '@/components/ui/spinner'
import { cn } from '@/lib/base/cn'
import { PHOTO_ACCEPT } from '@/lib/base/images/photo-types'
import { usePhotoCheck } from '@/lib/base/images/use-photo-check'

type PhotoSlotProps = {
  /** The text of the empty slot. */
  label: string
  url: string | null
  uploading?: boolean
  onPick: (file: File) => void
  onClear: () => void
  clearLabel?: string
  /** Gives the slot its size. */
  className?: string
}

/** A slot for one photo. While empty, it opens the picker; then it shows the photo until that is removed. */
export function PhotoSlot({
  label,
  url,
  uploading = false,
  onPick,
  onClear,
  clearLabel = 'Remove',
  className,
}: PhotoSlotProps) {
  const field = useFieldControl<HTMLInputElement>({})
  const check = usePhotoCheck(([file]) => file && onPick(file))

  function pick({ currentTarget: input }: ChangeEvent<HTMLInputElement>) {
    check([...(input.files ?? [])])
    // Otherwise, choosing the same file again wouldn't fire a `change` event.
    input.value = ''
  }

  if (url) {
    return (
      <div className={cn('relative overflow-hidden rounded-md bg-ink/5', className)}>
        <img src={url} alt="Your choice" className="absolute inset-0 size-full object-contain" />
        <button
          type="button"
          aria-label={clearLabel}
          title={clearLabel}
          onClick={onClear}
          className="absolute top-0 right-0 grid size-11 place-items-center"
        >
          <span className="grid size-8 place-items-center rounded-full bg-black/75">
            <Trash2Icon aria-hidden className="size-4" />
          </span>
        </button>
      </div>
    )
  }
  return (
    <label
      className={cn(
        'relative flex cursor-pointer flex-col items-center justify-center gap-1.5 rounded-md border border-ink-faint/60 border-dashed font-semibold text-ink-soft text-sm hover:border-gold hover:text-ink has-disabled:cursor-default has-focus-visible:outline-2 has-focus-visible:outline-gold',
        className,
      )}
    >
      {uploading ? <Spinner /> : <ImagePlusIcon aria-hidden className="size-5" />}
      {label}
      {/* Without `capture`, so that phones also offer stored pictures, such as a GCash QR code. */}
      <input
        type="file"
        accept={PHOTO_ACCEPT}
        disabled={uploading}
        {...field}
        className="sr-only"
        onChange={pick}
      />
    </label>
  )
}
