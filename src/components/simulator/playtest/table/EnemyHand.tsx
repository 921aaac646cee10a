/*
 * Shows the enemy's hand either as a short row of card backs or, when the reveal flag is on, as
 * real cards with buttons to play them. The flag lives in the shared view state and is only read
 * here. Each button carries a ready-made command for one card, so this code never dispatches by
 * itself.
 */
import { Badge } from '@/components/ui/badge'
import type { Control } from '@/lib/simulator/playtest/controls/control'
import { TableCard } from '../cards/TableCard'
import { Caption } from '../controls/Caption'
import { ControlButtons } from '../controls/ControlButtons'
import { usePlaytest } from '../playtest-context'
import { useZone } from './use-zone'

/**
 * Applies to the hidden hand alone: 13 cards show 10 backs and "+3", while a revealed hand lists
 * all 13 in a scrolling row.
 */
const MAX_BACKS = 10

/**
 * The three commands differ just in their destination. Each is bound to the uid, not to a position
 * in the hand, so it still names the same card after others have left.
 */
const handControls = (uid: string): Control[] => [
  {
    label: 'Ch',
    hint: 'Play to Character Area',
    command: { type: 'enemyPlayFromHand', uid, to: 'character' },
  },
  { label: 'St', hint: 'Play to Stage', command: { type: 'enemyPlayFromHand', uid, to: 'stage' } },
  { label: '×', hint: 'Send to Trash', command: { type: 'enemyPlayFromHand', uid, to: 'trash' } },
]

export function EnemyHand() {
  // An empty hand shows its note in both modes; the revealed list then hides itself through its
  // empty:hidden class.
  const hand = useZone('hand', 'enemy')
  const isRevealed = usePlaytest((state) => state.view.revealEnemyHand)
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1.5 text-ink-faint text-xs">
      <Caption>Enemy Hand ({hand.length})</Caption>
      {isRevealed && <Badge tone="warn">Revealed (dev)</Badge>}
      {hand.length === 0 && <p className="italic">Hand is empty.</p>}
      {isRevealed ? (
        <ul aria-label="Enemy hand" className="scrollbar-thin flex w-full gap-2 overflow-x-auto empty:hidden">
          {hand.map((card) => (
            <li key={card.uid} className="flex flex-col items-center gap-1">
              <TableCard card={card} side="enemy" />
              <div className="flex gap-0.5">
                <ControlButtons
                  controls={handControls(card.uid)}
                  className="size-7 rounded-sm px-0 text-2xs after:hidden"
                />
              </div>
            </li>
          ))}
        </ul>
      ) : (
        <p className="flex items-center gap-1">
          {hand.slice(0, MAX_BACKS).map(({ uid }) => (
            <span key={uid} className="pt-card-back h-5.5 w-4 rounded-[3px]" />
          ))}
          {hand.length > MAX_BACKS && `+${hand.length - MAX_BACKS}`}
        </p>
      )}
    </div>
  )
}
