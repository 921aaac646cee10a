/*
 * Shows one document in a dialog and switches it between fitted and enlarged. The dialog is open
 * for as long as the component is mounted, so the parent opens it by rendering it and has to stop
 * rendering it in `onClose`. Each opening therefore starts without zoom.
 */
import { ZoomInIcon, ZoomOutIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent } from '@/components/ui/dialog'
import { cn } from '@/lib/base/cn'
import { signedCopyUrl } from '@/lib/base/images/image-urls'

export type OpenDocument = { label: string; link: string }

/** The whole document, never cropped. Its small print needs more than a phone's width, hence the zoom. */
export function DocumentViewer({ label, link, onClose }: OpenDocument & { onClose: () => void }) {
  const [isZoomed, setIsZoomed] = useState(false)
  // Zoom widens the image to 250% of its box, so in a 360 px box it is 900 px wide and the box
  // scrolls. `max-w-none` is needed because Tailwind's base styles limit images to 100%.
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent title={label} className="sm:max-w-2xl">
        <DialogBody className="gap-3">
          {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard has to scroll it */}
          <div tabIndex={0} className="min-h-0 overflow-auto rounded-sm bg-ground">
            <img
              src={signedCopyUrl(link, 2000)}
              alt={label}
              className={cn('max-w-none', isZoomed ? 'w-[250%]' : 'w-full')}
            />
          </div>
          <div className="flex items-center justify-between gap-3">
            <p className="text-ink-soft text-sm">Signed URL expires in 10 minutes. Do not share.</p>
            <Button size="sm" onClick={() => setIsZoomed(!isZoomed)}>
              {isZoomed ? <ZoomOutIcon aria-hidden /> : <ZoomInIcon aria-hidden />}
              {isZoomed ? 'Zoom out' : 'Zoom in'}
            </Button>
          </div>
        </DialogBody>
      </DialogContent>
    </Dialog>
  )
}
