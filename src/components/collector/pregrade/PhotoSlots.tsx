/*
 * Provides the fields for choosing a scan's photos, plus a thumbnail for showing a closeup without
 * editing it. Both kinds of upload slot wrap the same drop zone, which holds a hidden file input
 * and a remove button. The parent owns the file: a choice or removal travels up through
 * `onChange`, and the new file comes back down as a prop. A preview URL then replaces the empty
 * zone's content.
 */
import { ImageIcon, UploadIcon, XIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { usePreviewUrl } from '@/components/ui/images/use-preview-url'
import { useEarlyInput } from '@/components/ui/use-early-input'
import { cn } from '@/lib/base/cn'
import { type CloseupSlot, slotLabel } from '@/lib/collector/pregrade/card-sides'

/**
 * `onChange` receives null when the photo is removed, so callers must treat null as "clear this
 * slot".
 */
type Choice = { file: File | null; disabled: boolean; onChange: (file: File | null) => void }

/**
 * The file is used here just for its name; the picture comes from `previewUrl`, which the caller
 * supplies. The line for the name keeps its height while it is empty, so the layout doesn't jump
 * when a photo is chosen.
 */
export function UploadSlot({ file, ...zone }: Choice & { label: string; previewUrl: string | null }) {
  return (
    <div className="min-w-0">
      <p className="mb-1.5 font-semibold text-sm">{zone.label}</p>
      <DropZone {...zone} className="aspect-3/4">
        <ImageIcon aria-hidden className="size-7 text-gold" />
        <span className="font-semibold text-ink text-sm">Tap to upload</span>
        <span className="flex items-center gap-1 text-xs">
          <UploadIcon aria-hidden className="size-3.5" />
          JPG / PNG
        </span>
      </DropZone>
      <p className="mt-1 min-h-lh truncate text-ink-faint text-xs">{file?.name}</p>
    </div>
  )
}

/**
 * A component of its own, because the preview hook has to run once per slot and hooks can't be
 * called inside the caller's loop.
 */
export function AdvancedSlot({ slot, file, ...zone }: Choice & { slot: CloseupSlot }) {
  const previewUrl = usePreviewUrl(file)
  return (
    <div>
      <DropZone {...zone} label={slotLabel(slot)} previewUrl={previewUrl} className="aspect-square">
        <ImageIcon aria-hidden className="size-5" />
      </DropZone>
      <p className="mt-1 text-center text-2xs text-ink-soft">{slot.corner}</p>
    </div>
  )
}

/**
 * Until there is a preview URL, the square keeps its size and background, so that the images don't
 * shift the grid when they appear.
 */
export function AdvancedThumb({ slot, file }: { slot: CloseupSlot; file: File }) {
  const previewUrl = usePreviewUrl(file)
  return (
    <figure>
      <div className="aspect-square overflow-hidden rounded-sm bg-raised">
        {previewUrl && <img src={previewUrl} alt={slotLabel(slot)} className="size-full object-cover" />}
      </div>
      <figcaption className="mt-1 text-center text-2xs text-ink-soft">{slot.corner}</figcaption>
    </figure>
  )
}

type DropZoneProps = Omit<Choice, 'file'> & {
  label: string
  previewUrl: string | null
  className: string
  /** What an empty zone shows. */
  children: ReactNode
}

/**
 * The label covers the whole zone, so a click anywhere on it opens the file picker of the hidden
 * input. The remove button is placed beside the label, not in it, so that it doesn't nest one
 * control in another's label. `disabled` has to reach both the input and the button, since either
 * can change the photo.
 */
function DropZone({ label, previewUrl, disabled, onChange, className, children }: DropZoneProps) {
  return (
    <div className={cn('relative', disabled && 'opacity-50', className)}>
      <label
        aria-disabled={disabled || undefined}
        className={cn(
          'absolute inset-0 flex flex-col items-center justify-center gap-1.5 overflow-hidden rounded-md bg-ink/4 text-ink-faint outline-gold outline-offset-2 has-enabled:cursor-pointer has-focus-visible:outline-2',
          !previewUrl && 'border border-ink-faint/60 border-dashed',
        )}
      >
        <input
          ref={useEarlyInput<HTMLInputElement>()}
          type="file"
          accept="image/*"
          aria-label={label}
          disabled={disabled}
          className="sr-only"
          onChange={({ target }) => {
            // Must run before the value is cleared below, because clearing it also empties
            // `files`. A change without a file is reported as null, the same as a removal.
            onChange(target.files?.[0] ?? null)
            // Otherwise, choosing the same file again wouldn't fire a `change` event.
            target.value = ''
          }}
        />
        {previewUrl ? <img src={previewUrl} alt="" className="size-full object-cover" /> : children}
      </label>
      {previewUrl && (
        <div className="absolute top-1 right-1">
          <button
            type="button"
            aria-label="Remove"
            title={`Remove ${label}`}
            disabled={disabled}
            className="touch-target grid size-7 place-items-center rounded-full bg-black/75"
            onClick={() => onChange(null)}
          >
            <XIcon aria-hidden className="size-4" />
          </button>
        </div>
      )}
    </div>
  )
}
