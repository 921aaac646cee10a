import * as Primitive from 'radix-ui/alert-dialog'
import { type ReactNode, useState } from 'react'
import { Button } from './button'
import { overlayClass, sheetClass } from './sheet'
import { useReturnFocus } from './use-return-focus'

type AlertDialogProps = {
  title: ReactNode
  /** What will happen, and whether it can be undone. */
  description: ReactNode
  /** The act itself, such as "Delete listing". */
  confirmLabel: ReactNode
  /** What it reads while the act runs. */
  busyLabel?: ReactNode
  cancelLabel?: ReactNode
  /** The dialog waits for a promise and closes when it is kept. It stays open when it is broken, or answers false. */
  onConfirm: () => unknown
  /** False for an act that destroys nothing. */
  danger?: boolean
  /** The button that opens it; or drive it with `open` and `onOpenChange`. */
  trigger?: ReactNode
  open?: boolean
  onOpenChange?: (open: boolean) => void
  /** Stands below the description: a field that goes with the act. */
  children?: ReactNode
}

/** Asks before an act that cannot be taken back. */
export function AlertDialog({
  title,
  description,
  confirmLabel,
  busyLabel,
  cancelLabel = 'Cancel',
  onConfirm,
  danger = true,
  trigger,
  open,
  onOpenChange,
  children,
}: AlertDialogProps) {
  const [ownOpen, setOwnOpen] = useState(false)
  const [busy, setBusy] = useState(false)
  const returnFocus = useReturnFocus()

  function changeOpen(next: boolean) {
    if (busy) return
    setOwnOpen(next)
    onOpenChange?.(next)
  }

  async function confirm() {
    setBusy(true)
    try {
      if ((await onConfirm()) === false) return
      setOwnOpen(false)
      onOpenChange?.(false)
    } catch {
      // The act says itself why it failed, as every mutation does; here the dialog only stays open.
    } finally {
      setBusy(false)
    }
  }

  return (
    <Primitive.Root open={open ?? ownOpen} onOpenChange={changeOpen}>
      {trigger && <Primitive.Trigger asChild>{trigger}</Primitive.Trigger>}
      <Primitive.Portal>
        <Primitive.Overlay className={overlayClass} />
        <Primitive.Content className={sheetClass} {...returnFocus}>
          <div className="min-h-0 overflow-y-auto px-4 pt-6 sm:px-5">
            <Primitive.Title className="font-bold text-xl">{title}</Primitive.Title>
            <Primitive.Description className="mt-1.5 text-ink-soft">{description}</Primitive.Description>
            {children && (
              <fieldset disabled={busy} className="mt-4 min-w-0 pb-1">
                {children}
              </fieldset>
            )}
          </div>
          <div className="flex gap-2.5 px-4 pt-5 pb-safe-5 *:flex-1 sm:px-5">
            <Primitive.Cancel asChild>
              <Button disabled={busy}>{cancelLabel}</Button>
            </Primitive.Cancel>
            <Button variant={danger ? 'danger' : 'main'} busy={busy} busyLabel={busyLabel} onClick={confirm}>
              {confirmLabel}
            </Button>
          </div>
        </Primitive.Content>
      </Primitive.Portal>
    </Primitive.Root>
  )
}
