import type { ComponentProps } from 'react'
import { Dialog, DialogContent } from '@/components/ui/dialog'

/**
 * Open for as long as it is drawn. Only the player's own dismissal calls `onClose`, so a question that has to make
 * way for another is not answered by that.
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
