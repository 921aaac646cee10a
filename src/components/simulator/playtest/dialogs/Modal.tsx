import * as Primitive from 'radix-ui/dialog'
import type { ComponentProps } from 'react'
import { keepOpenForToasts, overlayClass } from '@/components/ui/sheet'
import { useReturnFocus } from '@/components/ui/use-return-focus'
import { cn } from '@/lib/base/cn'

export const ModalTitle = Primitive.Title

type ModalProps = ComponentProps<typeof Primitive.Content> & {
  /** Without it, the dialog can't be dismissed. */
  onClose?: () => void
  /** For screens that can't scroll: a simple backdrop is enough, and avoids restyling the whole page. */
  isLight?: boolean
}

/** A `BoardDialog` without the UI kit's header, for other layouts. It needs a `ModalTitle`. */
export function Modal({ onClose, isLight = false, className, ...props }: ModalProps) {
  const returnFocus = useReturnFocus()
  return (
    <Primitive.Root open modal={!isLight} onOpenChange={onClose}>
      <Primitive.Portal>
        {isLight ? (
          <div aria-hidden className={overlayClass} onClick={onClose} />
        ) : (
          <Primitive.Overlay className={overlayClass} />
        )}
        <Primitive.Content
          aria-describedby={undefined}
          aria-modal
          onInteractOutside={isLight ? (event) => event.preventDefault() : keepOpenForToasts}
          className={cn(
            'fixed inset-0 z-50 m-auto h-fit animate-pop-in rounded-lg bg-raised outline-none',
            className,
          )}
          onOpenAutoFocus={(event) => {
            returnFocus.onOpenAutoFocus()
            // Focuses the dialog itself: its first button may be far down, or start a rematch at a stray
            // Enter
            event.preventDefault()
            if (event.target instanceof HTMLElement) event.target.focus()
          }}
          onCloseAutoFocus={returnFocus.onCloseAutoFocus}
          {...props}
        />
      </Primitive.Portal>
    </Primitive.Root>
  )
}
