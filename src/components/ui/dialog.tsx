import { XIcon } from 'lucide-react'
import * as Primitive from 'radix-ui/dialog'
import { type ComponentProps, type ReactNode, useRef } from 'react'
import { cn } from '@/lib/base/cn'
import { IconButton } from './icon-button'
import { keepOpenForToasts, overlayClass, sheetClass } from './sheet'
import { useDragToClose } from './use-drag-to-close'
import { useReturnFocus } from './use-return-focus'

export const Dialog = Primitive.Root
export const DialogTrigger = Primitive.Trigger
export const DialogClose = Primitive.Close

type DialogContentProps = Omit<ComponentProps<typeof Primitive.Content>, 'title'> & {
  title: ReactNode
  description?: ReactNode
}

/**
 * A sheet that rises from below on phones and a centred dialog on wide screens. Contains a `DialogBody`,
 * which scrolls, and a `DialogFooter`, which stays visible; a form around both needs the class "contents".
 */
export function DialogContent({ title, description, className, children, ...props }: DialogContentProps) {
  const closeButton = useRef<HTMLButtonElement>(null)
  const drag = useDragToClose(() => closeButton.current?.click())
  const returnFocus = useReturnFocus()
  return (
    <Primitive.Portal>
      <Primitive.Overlay className={overlayClass} />
      <Primitive.Content
        className={cn(sheetClass, className)}
        onInteractOutside={keepOpenForToasts}
        {...returnFocus}
        {...(description ? {} : { 'aria-describedby': undefined })}
        {...props}
      >
        <header
          className="flex touch-none items-start gap-2 pr-2 pb-3 pl-4 before:absolute before:top-2.5 before:left-1/2 before:h-1 before:w-9.5 before:-translate-x-1/2 before:rounded-full before:bg-ink/20 pt-5 sm:pt-3 sm:pl-5 sm:before:hidden short:pt-1 short:pb-1.5"
          {...drag}
        >
          <div className="min-w-0 flex-1 pt-2">
            <Primitive.Title className="font-bold text-xl short:text-lg">{title}</Primitive.Title>
            {description && (
              <Primitive.Description className="mt-0.5 text-ink-soft text-md">
                {description}
              </Primitive.Description>
            )}
          </div>
          <Primitive.Close asChild>
            <IconButton ref={closeButton} label="Close">
              <XIcon />
            </IconButton>
          </Primitive.Close>
        </header>
        {children}
      </Primitive.Content>
    </Primitive.Portal>
  )
}

/** It has `grow`, since Safari gives `flex-1` no height in a dialog that fits its content. */
export function DialogBody({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      className={cn(
        'flex min-h-0 grow flat:shrink-0 flex-col gap-4 overflow-y-auto overscroll-contain px-4 pt-1 pb-safe-5 sm:px-5',
        'not-last:pb-4 short:not-last:pb-1',
        className,
      )}
      {...props}
    />
  )
}

export function DialogFooter({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      className={cn(
        'flex gap-2.5 px-4 pt-2 pb-safe-5 *:flex-1 sm:px-5 short:pb-3 short:*:min-h-11',
        className,
      )}
      {...props}
    />
  )
}
