import type { ComponentProps } from 'react'
import { Dialog, DialogContent } from '@/components/ui/dialog'

/**
 * A dialog that is open as long as it is rendered. `onClose` is called only if the player dismisses it: a
 * question that is replaced by another must not count as answered.
 */
export function BoardDialog({
  onClose,
  ...props
}: ComponentProps<typeof DialogContent> & { onClose: () => void }) {
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent {...props} />
    </Dialog>
  )
}
