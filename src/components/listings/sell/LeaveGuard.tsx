import { useBlocker } from '@tanstack/react-router'
import { AlertDialog } from '@/components/ui/alert-dialog'

/**
 * Asks for confirmation before the user leaves the form and loses its input. The app's tabs are right below
 * the wizard's buttons, and easily tapped by mistake.
 */
export function LeaveGuard({ isActive }: { isActive: boolean }) {
  const leaving = useBlocker({
    shouldBlockFn: ({ current, next }) => isActive && next.routeId !== current.routeId,
    enableBeforeUnload: isActive,
    withResolver: true,
  })
  return (
    <AlertDialog
      open={leaving.status === 'blocked'}
      onOpenChange={() => leaving.reset?.()}
      title="Leave this page?"
      description="Anything you haven't submitted will be lost."
      cancelLabel="Keep going"
      confirmLabel="Leave"
      onConfirm={() => leaving.proceed?.()}
    />
  )
}
