import { Button } from '@/components/ui/button'
import { DialogFooter } from '@/components/ui/dialog'
import { useDispatch, usePlaytest } from '../playtest-context'
import { BoardDialog } from './BoardDialog'

export function ConfirmDialog() {
  const dispatch = useDispatch()
  const request = usePlaytest((state) => state.confirmation)
  if (!request) return null
  const answer = (confirmed: boolean) => dispatch({ type: 'answerConfirm', confirmed })
  return (
    <BoardDialog
      role="alertdialog"
      title={<span className={request.danger ? 'text-bad' : 'text-gold'}>{request.title}</span>}
      description={request.body}
      onClose={() => answer(false)}
    >
      <DialogFooter>
        <Button onClick={() => answer(false)}>Cancel</Button>
        <Button variant={request.danger ? 'danger' : 'main'} onClick={() => answer(true)}>
          {request.actionLabel}
        </Button>
      </DialogFooter>
    </BoardDialog>
  )
}
