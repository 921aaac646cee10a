import { MinusIcon, PlusIcon } from 'lucide-react'
import { useRef, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { IconButton } from '@/components/ui/icon-button'
import { usePanAndZoom } from '@/components/ui/images/use-pan-and-zoom'
import { cn } from '@/lib/base/cn'
import { coverSquare, cropSquare, findFramedSquare } from '@/lib/base/images/crop-square'
import { MAX_SCALE, MIN_SCALE } from '@/lib/base/images/pan-and-zoom'
import { toast } from '@/lib/base/toast'

const STEP = 0.25

type CropSource = { src: string; alt: string }

type CropperFormProps = {
  sources: readonly CropSource[]
  initialIndex?: number
  /**
   * Called with a JPEG of 800 × 800 pixels and the index of its photo. The dialog closes when the returned
   * promise resolves.
   */
  onSave: (image: Blob, index: number) => unknown
}

type ThumbnailCropperProps = CropperFormProps & { open: boolean; onOpenChange: (open: boolean) => void }

export function ThumbnailCropper({ open, onOpenChange, ...props }: ThumbnailCropperProps) {
  if (props.sources.length === 0) return null
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent
        title="Set Listing Thumbnail"
        description="Pick a photo, then drag and pinch to frame the marketplace thumbnail. Original photos stay untouched."
      >
        <CropperForm {...props} onClose={() => onOpenChange(false)} />
      </DialogContent>
    </Dialog>
  )
}

function CropperForm({
  sources,
  initialIndex = 0,
  onSave,
  onClose,
}: CropperFormProps & { onClose: () => void }) {
  const [index, setIndex] = useState(initialIndex)
  const [photo, setPhoto] = useState({ width: 0, height: 0 })
  const [isSaving, setIsSaving] = useState(false)
  const frame = useRef<HTMLDivElement>(null)
  const { view, isHeld, zoom, panByKey, reset, pointerHandlers } = usePanAndZoom({
    frame,
    fitPicture: ({ width }) => coverSquare(photo, width),
  })
  const source = sources[index]
  // In per cent of the frame, so that the picture follows when the frame changes its size.
  const fitted = coverSquare(photo, 100)

  async function save() {
    if (!source || !frame.current) return
    setIsSaving(true)
    try {
      await onSave(
        await cropSquare(source.src, findFramedSquare(photo, frame.current.clientWidth, view)),
        index,
      )
      // If this dialog was closed in the meantime, `onClose` could close one that was opened later.
      if (frame.current) onClose()
    } catch (error) {
      console.error('The thumbnail was not saved:', error)
      toast.error('Could not generate thumbnail')
    } finally {
      setIsSaving(false)
    }
  }

  return (
    <>
      <DialogBody className="overflow-x-hidden">
        {sources.length > 1 && (
          <div className="no-scrollbar -mx-1 flex shrink-0 gap-2 overflow-x-auto p-1">
            {sources.map(({ src, alt }, place) => (
              <button
                key={src}
                type="button"
                aria-pressed={place === index}
                onClick={() => setIndex(place)}
                className="size-14 shrink-0 overflow-hidden rounded-sm opacity-65 aria-pressed:opacity-100 aria-pressed:ring-2 aria-pressed:ring-gold"
              >
                <img src={src} alt={alt} className="size-full object-cover" />
              </button>
            ))}
          </div>
        )}
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset cannot be a square */}
        <div
          ref={frame}
          role="group"
          aria-label="Frame: move the photo with the arrow keys"
          // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys work here
          tabIndex={0}
          onKeyDown={panByKey}
          {...pointerHandlers}
          className="relative mx-auto aspect-square w-full max-w-[min(24rem,44dvh)] shrink-0 cursor-grab touch-none select-none overflow-hidden rounded-md bg-black active:cursor-grabbing"
        >
          {source && (
            <img
              key={source.src}
              src={source.src}
              alt={source.alt}
              draggable={false}
              onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) => {
                setPhoto({ width, height })
                reset()
              }}
              className={cn(
                'absolute top-1/2 left-1/2 max-w-none object-cover',
                !isHeld && 'transition-transform duration-150 ease-out',
              )}
              style={{
                width: `${fitted.width}%`,
                height: `${fitted.height}%`,
                transform: `translate(-50%, -50%) translate(${view.x}px, ${view.y}px) scale(${view.scale})`,
              }}
            />
          )}
          <div aria-hidden className="pointer-events-none absolute inset-0 grid grid-cols-3">
            {[...'123456789'].map((cell) => (
              <span key={cell} className="border-[0.5px] border-white/15" />
            ))}
          </div>
        </div>
        <div className="flex items-center gap-1">
          <IconButton label="Zoom out" onClick={() => zoom((scale) => scale - STEP)}>
            <MinusIcon />
          </IconButton>
          <input
            type="range"
            aria-label="Zoom"
            min={MIN_SCALE}
            max={MAX_SCALE}
            step={0.05}
            value={view.scale}
            onChange={(event) => zoom(() => event.target.valueAsNumber)}
            className="h-11 min-w-0 flex-1"
          />
          <IconButton label="Zoom in" onClick={() => zoom((scale) => scale + STEP)}>
            <PlusIcon />
          </IconButton>
          <Button variant="quiet" size="sm" onClick={reset}>
            Reset
          </Button>
        </div>
      </DialogBody>
      <DialogFooter>
        <Button disabled={isSaving} onClick={onClose}>
          Cancel
        </Button>
        <Button
          variant="main"
          className="whitespace-nowrap px-2"
          busy={isSaving}
          disabled={photo.width === 0}
          onClick={save}
        >
          Save Thumbnail
        </Button>
      </DialogFooter>
    </>
  )
}
