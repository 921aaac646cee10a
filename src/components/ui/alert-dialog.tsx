import * as Primitive from 'radix-ui/alert-dialog'
import { type ReactNode, useState } from 'react'
import { Button } from './button'
import { overlayClass, sheetClass } from './sheet'
import { useReturnFocus } from './use-return-focus'

type AlertDialogProps = {
  title: ReactNode
  /** What will happen, and whether it can be undone. */
  description: ReactNode
  /** Names the action, such as "Delete listing". */
  confirmLabel: ReactNode
  /** The confirm button's label while the action runs. */
  busyLabel?: ReactNode
  cancelLabel?: ReactNode
  /**
   * Runs the action. The dialog waits for a returned promise, and closes afterwards. It stays open if the
   * promise rejects, or if the result is `false`.
   */
  onConfirm: () => unknown
  /** `false` for an action that destroys nothing. */
  danger?: boolean
  /** The button that opens the dialog. Alternatively, control it with `open` and `onOpenChange`. */
  trigger?: ReactNode
  open?: boolean
  onOpenChange?: (open: boolean) => void
  /** Shown below the description: a field that belongs to the action. */
  children?: ReactNode
}

/** Asks for confirmation before an action, for example one that can't be undone. */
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
      // The action reports its own error, as every mutation does. Here the dialog only stays open.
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
          <div className="min-h-0 flat:shrink-0 overflow-y-auto px-4 pt-6 sm:px-5">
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
