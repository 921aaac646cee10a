import { Slot } from 'radix-ui/slot'
import { type ReactNode, useState } from 'react'

type LazyDialogProps = {
  /** The button that opens the dialog. */
  trigger: ReactNode
  /** Renders the dialog, a `lazyOverlay`. */
  children: (state: { open: boolean; onOpenChange: (open: boolean) => void }) => ReactNode
}

/** Loads a dialog when it is first opened. From then on it stays mounted, and so keeps its input. */
export function LazyDialog({ trigger, children }: LazyDialogProps) {
  const [isOpen, setIsOpen] = useState<boolean | null>(null)
  return (
    <>
      <Slot aria-haspopup="dialog" onClick={() => setIsOpen(true)}>
        {trigger}
      </Slot>
      {isOpen !== null && children({ open: isOpen, onOpenChange: setIsOpen })}
    </>
  )
}
