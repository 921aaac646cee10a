/*
 * Turns the state of one DON!! card into the groups of buttons that apply to it. An active card
 * can be rested or attached, an attached one can be detached either way up, and removal is on
 * offer whatever the state. Each button carries its command as plain data, so building the list
 * changes nothing on the board.
 */
import type { Board, DonCard } from '@/lib/simulator/engine/board'
import { codeOf, fightersOn } from '../card-data'
import type { PlaytestState } from '../state'
import { type Control, type ControlGroup, offered } from './control'

/** Returns the controls that the DON!! picker offers. */
export function listDonControls(
  known: Pick<PlaytestState, 'lookups'>,
  board: Board,
  don: DonCard,
): ControlGroup[] {
  const { id: donId, state } = don
  const holders = fightersOn(board).map(
    ({ card, zone }): Control => ({
      label: zone === 'leader' ? 'Leader' : codeOf(known, card),
      command: { type: 'attachDon', uid: card.uid, donId },
    }),
  )
  // An attached card gets "Set Active" here too, but the State group that would show it is dropped
  // below.
  const turn: Control =
    state === 'active'
      ? { label: 'Rest DON!!', command: { type: 'setDonState', donId, state: 'rested' } }
      : { label: 'Set Active', command: { type: 'setDonState', donId, state: 'active' } }
  return offered<ControlGroup>([
    state !== 'attached' && { label: 'State', controls: [turn] },
    state === 'active' && holders.length > 0 && { label: 'Attach To', controls: holders },
    state === 'attached' && {
      label: 'Detach',
      controls: [
        { label: 'Detach → Active', command: { type: 'detachDon', donId } },
        { label: 'Detach → Rested', command: { type: 'detachDon', donId, asRested: true } },
      ],
    },
    {
      label: 'Pool',
      controls: [{ label: 'Remove DON!!', tone: 'danger', command: { type: 'removeDon', donId } }],
    },
  ])
}
