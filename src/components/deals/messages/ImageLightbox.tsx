import {
  ChevronLeftIcon,
  ChevronRightIcon,
  DownloadIcon,
  ExternalLinkIcon,
  Share2Icon,
  XIcon,
} from 'lucide-react'
import * as Dialog from 'radix-ui/dialog'
import { useEffect, useEffectEvent, useState } from 'react'
import { IconButton } from '@/components/ui/icon-button'
import { keepOpenForToasts } from '@/components/ui/sheet'
import { useReturnFocus } from '@/components/ui/use-return-focus'
import { type ChatPhoto, downloadPhoto, sharePhoto } from '@/lib/deals/messages/photo-actions'
import { ZoomablePhoto } from './ZoomablePhoto'

type ImageLightboxProps = { images: ChatPhoto[]; startIndex?: number; onClose: () => void }

/** The photos of a conversation in full screen. It is open as long as it is mounted. */
export function ImageLightbox({ images, startIndex = 0, onClose }: ImageLightboxProps) {
  const { index, step } = useSteps(images.length, startIndex)
  const returnFocus = useReturnFocus()
  const photo = images[index]
  if (!photo) return null
  return (
    <Dialog.Root open onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Dialog.Portal>
        {/* The overlay is what keeps the page below from scrolling. */}
        <Dialog.Overlay />
        <Dialog.Content
          aria-modal
          aria-describedby={undefined}
          className="fixed inset-0 z-50 flex animate-fade-in touch-none select-none flex-col bg-black pt-safe-0 pb-safe-0 outline-none"
          onInteractOutside={keepOpenForToasts}
          {...returnFocus}
        >
          <Dialog.Title className="sr-only">Photos of this conversation</Dialog.Title>
          <TopBar
            photo={photo}
            counter={images.length > 1 ? `${index + 1} / ${images.length}` : ''}
            onClose={onClose}
          />
          <ZoomablePhoto key={index} photo={photo} onSwipe={step} />
          {images.length > 1 && (
            <div className="pointer-events-none absolute inset-x-3 top-1/2 hidden justify-between *:pointer-events-auto *:rounded-full *:bg-raised sm:flex">
              <IconButton label="Previous image" disabled={index === 0} onClick={() => step(-1)}>
                <ChevronLeftIcon />
              </IconButton>
              <IconButton label="Next image" disabled={index === images.length - 1} onClick={() => step(1)}>
                <ChevronRightIcon />
              </IconButton>
            </div>
          )}
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}

function TopBar({ photo, counter, onClose }: { photo: ChatPhoto; counter: string; onClose: () => void }) {
  const round = { variant: 'plain', className: 'rounded-full' } as const
  return (
    <div className="flex items-center gap-2 py-2 pr-3 pl-4">
      <output className="mr-auto text-sm tabular-nums">{counter}</output>
      <IconButton label="Share image" {...round} onClick={() => sharePhoto(photo)}>
        <Share2Icon />
      </IconButton>
      <IconButton label="Download image" {...round} onClick={() => downloadPhoto(photo)}>
        <DownloadIcon />
      </IconButton>
      <IconButton label="Open original" {...round} asChild>
        <a href={photo.src} target="_blank" rel="noopener noreferrer">
          <ExternalLinkIcon />
        </a>
      </IconButton>
      <IconButton label="Close" {...round} onClick={onClose}>
        <XIcon />
      </IconButton>
    </div>
  )
}

/**
 * Returns the index of the current photo, and a function that moves to the next or previous one. The arrow
 * keys do so, too. Resets when `count` or `startIndex` changes.
 */
function useSteps(count: number, startIndex: number) {
  const [moved, setMoved] = useState({ count, startIndex, index: startIndex })
  const keepInside = (index: number) => Math.max(Math.min(index, count - 1), 0)
  const index = keepInside(
    moved.count === count && moved.startIndex === startIndex ? moved.index : startIndex,
  )
  const step = (by: 1 | -1) => setMoved({ count, startIndex, index: keepInside(index + by) })

  const onKeyDown = useEffectEvent(({ key }: KeyboardEvent) => {
    if (key === 'ArrowLeft') step(-1)
    if (key === 'ArrowRight') step(1)
  })
  useEffect(() => {
    window.addEventListener('keydown', onKeyDown)
    return () => window.removeEventListener('keydown', onKeyDown)
  }, [])

  return { index, step }
}
