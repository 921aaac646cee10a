/*
 * Asks which character to trash when a new one is to be played into a full area. The store holds
 * the uid of the incoming card in `replacePicker`, and this dialog adds just the uid of the card
 * that has to go. It ends with either `replaceCharacter` or `cancelReplace`.
 */
import { Button } from '@/components/ui/button'
import { DialogBody, DialogFooter } from '@/components/ui/dialog'
import { findOnBoard } from '@/lib/simulator/engine/board'
import { codeOf } from '@/lib/simulator/playtest/card-data'
import { TableCard } from '../cards/TableCard'
import { useDispatch, usePlaytest } from '../playtest-context'
import { BoardDialog } from './BoardDialog'

export function ReplaceDialog() {
  const dispatch = useDispatch()
  const state = usePlaytest(({ replacePicker, boards, lookups }) => ({ replacePicker, boards, lookups }))
  const board = state.boards.player
  // Is empty when nothing is pending or the card isn't found, and the description then says "this
  // card" in place of a code.
  const incoming = state.replacePicker && findOnBoard(board, state.replacePicker.uid)
  // Shared by the Cancel button and the dialog's own close, so that leaving either way tells the
  // store to drop the pending play.
  const cancel = () => dispatch({ type: 'cancelReplace' })
  return (
    <BoardDialog
      title="Character Area Full"
      description={`Trash one character to play ${incoming ? codeOf(state, incoming) : 'this card'}?`}
      onClose={cancel}
      className="sm:w-[min(36rem,calc(100vw-3rem))]"
    >
      <DialogBody className="grid grid-cols-3 gap-2 sm:grid-cols-5">
        {board.character.map((card) => (
          <button
            key={card.uid}
            type="button"
            className="flex flex-col items-center gap-1 rounded-md bg-surface px-1 py-2 hover:bg-bad/15"
            onClick={() => dispatch({ type: 'replaceCharacter', uid: card.uid })}
          >
            <TableCard card={card} size="md" />
            <span className="font-semibold text-xs">{codeOf(state, card)}</span>
            <span className="text-2xs text-ink-soft leading-tight">Trash this character</span>
          </button>
        ))}
      </DialogBody>
      <DialogFooter>
        <Button onClick={cancel}>Cancel</Button>
      </DialogFooter>
    </BoardDialog>
  )
}
