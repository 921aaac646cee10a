import { useBlocker } from '@tanstack/react-router'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { MAY_BE_STORED } from '@/lib/listings/sell/use-submit-listing'

type LeaveGuardProps = {
  isActive: boolean
  /** After a submission whose answer was lost. */
  mayBeStored: boolean
}

/** Asks before a tap on a tab, right under the wizard's own buttons, throws away what was entered. */
export function LeaveGuard({ isActive, mayBeStored }: LeaveGuardProps) {
  const leaving = useBlocker({
    shouldBlockFn: ({ current, next }) => isActive && next.routeId !== current.routeId,
    enableBeforeUnload: isActive,
    withResolver: true,
  })
  return (
    <AlertDialog
      open={leaving.status === 'blocked'}
      onOpenChange={() => leaving.reset?.()}
      title={mayBeStored ? 'Leave this page?' : 'Leave without listing?'}
      description={mayBeStored ? MAY_BE_STORED : 'Your photos and details are not stored yet.'}
      cancelLabel="Keep going"
      confirmLabel="Leave"
      onConfirm={() => leaving.proceed?.()}
    />
  )
}
