/*
 * Shows the state of one DON!! from the player's board and the actions for it. The parent passes
 * just an id, and the DON!! is looked up on the board at each render, so the dialog follows the
 * board as it changes. The actions come from `listDonControls` in groups, and the groups and the
 * dialog share one `close`, which clears `donPicker` in the view.
 */
import { DialogBody } from '@/components/ui/dialog'
import { findFighter, nameOf } from '@/lib/simulator/playtest/card-data'
import { listDonControls } from '@/lib/simulator/playtest/controls/don-controls'
import { ActionGroup } from '../controls/ActionGroup'
import { useDispatch, usePlaytest } from '../playtest-context'
import { BoardDialog } from './BoardDialog'

const STATES = { active: 'Active', rested: 'Rested', attached: 'Attached' }

export function DonPicker({ donId }: { donId: string }) {
  const dispatch = useDispatch()
  const known = usePlaytest(({ lookups }) => ({ lookups }))
  const board = usePlaytest((state) => state.boards.player)
  const don = board.dons.find(({ id }) => id === donId)
  if (!don) return null
  const holder = findFighter(board, don.attachedToCardUid)
  // A DON!! attached to the leader reads "State: Attached · on Leader", and one on another fighter
  // ends with that card's name. If no holder is found, the name falls back to a dash.
  const holderName = holder && (holder.zone === 'leader' ? 'Leader' : nameOf(known, holder.card))
  const place = don.state === 'attached' ? ` · on ${holderName ?? '—'}` : ''
  const close = () => dispatch({ type: 'setView', donPicker: null })
  return (
    <BoardDialog title="DON!!" description={`State: ${STATES[don.state]}${place}`} onClose={close}>
      <DialogBody>
        {listDonControls(known, board, don).map((group) => (
          <ActionGroup key={group.label} {...group} onDone={close} />
        ))}
      </DialogBody>
    </BoardDialog>
  )
}
