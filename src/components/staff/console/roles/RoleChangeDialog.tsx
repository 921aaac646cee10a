import { useState } from 'react'
import { AlertDialog } from '@/components/ui/alert-dialog'
import { Textarea } from '@/components/ui/textarea'
import { changeRole, type RoleChange } from '@/lib/staff/console/role-queries'
import { ROLE_LABELS } from '@/lib/staff/console/staff-roles'
import { useStaffAction } from '@/lib/staff/staff-action'

/**
 * Mounted for one change only, so its notes never carry over to the next. If saving fails, the notes stay.
 */
export function RoleChangeDialog({ change, onClose }: { change: RoleChange; onClose: () => void }) {
  const [notes, setNotes] = useState('')
  const { run } = useStaffAction()
  const isRemoval = change.role === 'user'
  const label = ROLE_LABELS[change.role]
  return (
    <AlertDialog
      open
      onOpenChange={onClose}
      title={isRemoval ? `Remove staff access for ${change.name}?` : `Promote ${change.name} to ${label}?`}
      description={
        isRemoval
          ? 'They will lose all staff permissions immediately and be notified.'
          : `They will gain ${label} permissions immediately and receive an in-app notification.`
      }
      danger={isRemoval}
      confirmLabel="Confirm"
      onConfirm={() => run(changeRole(change, notes))}
    >
      <Textarea
        aria-label="Notes"
        rows={3}
        maxLength={2000}
        placeholder="Optional notes (visible in audit log and notification)"
        value={notes}
        onChange={(event) => setNotes(event.target.value)}
      />
    </AlertDialog>
  )
}
