import {
  type CollisionDetection,
  DndContext,
  type DragEndEvent,
  DragOverlay,
  MouseSensor,
  pointerWithin,
  TouchSensor,
  useDroppable,
  useSensor,
  useSensors,
} from '@dnd-kit/core'
import { type ComponentProps, createContext, type ReactNode, useContext, useId, useState } from 'react'
import { cn } from '@/lib/base/cn'
import { findOnBoard } from '@/lib/simulator/engine/board'
import { type DragItem, isValidDrop } from '@/lib/simulator/playtest/commands/drops'
import { TableCard } from '../cards/TableCard'
import { useDispatch, usePlaytest } from '../playtest-context'
import { donTokenClass } from './table-classes'

const MOUSE = { activationConstraint: { distance: 6 } }
const TOUCH = { activationConstraint: { delay: 180, tolerance: 8 } }
/**
 * Dragging scrolls the page only at the very edge: the hand is low on the screen, and the table must not
 * scroll away.
 */
const AUTO_SCROLL = { threshold: { x: 0, y: 0.1 } }

/** The library would read out ids. Keyboard and screen reader users have the pickers instead. */
const say = () => undefined
const SILENT = {
  announcements: { onDragStart: say, onDragOver: say, onDragEnd: say, onDragCancel: say },
  screenReaderInstructions: { draggable: '' },
}

const DragValidityContext = createContext<DragItem['kind'] | null>(null)

const itemOf = (active: DragEndEvent['active']) => active.data.current as DragItem

/**
 * A Character is inside the Character area, so both are under the pointer: the one that takes the item wins.
 */
const findTarget: CollisionDetection = (drag) => {
  const underPointer = pointerWithin(drag)
  const valid = underPointer.filter(({ id }) => isValidDrop(String(id), itemOf(drag.active).kind))
  return valid.length > 0 ? valid : underPointer
}

export function DragArea({ children }: { children: ReactNode }) {
  const dispatch = useDispatch()
  const [held, setHeld] = useState<DragItem | null>(null)
  // A finger that stays in place starts a drag before it counts as a long press, which then cancels the drag
  const isLongPress = usePlaytest((state) => state.view.cardDetailUid !== null)
  const item = isLongPress ? null : held

  function drop({ over, delta }: DragEndEvent) {
    setHeld(null)
    // Without this check, a slow tap would put a Character down again, active and without its DON!!
    const hasMoved = Math.hypot(delta.x, delta.y) > TOUCH.activationConstraint.tolerance
    if (item && over && hasMoved) dispatch({ type: 'dropItem', item, target: String(over.id) })
  }

  return (
    <DndContext
      id={useId()}
      sensors={useSensors(useSensor(MouseSensor, MOUSE), useSensor(TouchSensor, TOUCH))}
      accessibility={SILENT}
      collisionDetection={findTarget}
      autoScroll={!isLongPress && AUTO_SCROLL}
      onDragStart={({ active }) => setHeld(itemOf(active))}
      onDragEnd={drop}
      onDragCancel={() => setHeld(null)}
    >
      <DragValidityContext value={item?.kind ?? null}>{children}</DragValidityContext>
      {/* A copy follows the pointer, since the hand's row would cut off the card itself */}
      <DragOverlay
        zIndex={50}
        dropAnimation={null}
        className="cursor-grabbing drop-shadow-[0_6px_14px_var(--color-gold-dark)]"
      >
        {item?.kind === 'card' && <DraggedCard uid={item.uid} />}
        {item?.kind === 'don' && <span className={cn(donTokenClass, 'scale-115')}>!!</span>}
      </DragOverlay>
    </DndContext>
  )
}

function DraggedCard({ uid }: { uid: string }) {
  const card = usePlaytest((state) => findOnBoard(state.boards.player, uid))
  return <div className="scale-104 opacity-95">{card && <TableCard card={card} size="md" />}</div>
}

export function DropZone({ id, className, ...props }: ComponentProps<'div'> & { id: string }) {
  const { setNodeRef, isOver } = useDroppable({ id })
  const kind = useContext(DragValidityContext)
  const accepting = isOver ? 'bg-gold/10 ring-2 ring-gold' : 'ring-1 ring-gold/45'
  const refusing = cn('opacity-60', isOver && 'bg-bad/8 ring-2 ring-bad')
  return (
    <div
      ref={setNodeRef}
      data-drop={id}
      className={cn(
        'rounded-sm transition-[box-shadow,background-color,opacity] duration-150',
        className,
        kind && (isValidDrop(id, kind) ? accepting : refusing),
      )}
      {...props}
    />
  )
}
