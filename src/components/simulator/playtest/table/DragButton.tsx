import { useDraggable } from '@dnd-kit/core'
import type { ComponentProps } from 'react'
import { cn } from '@/lib/base/cn'
import type { DragItem } from '@/lib/simulator/playtest/commands/drops'
import { cardButtonClass } from './table-classes'

type DragButtonProps = ComponentProps<'button'> & {
  item: DragItem
  /** For a row that must stay scrollable by touch. */
  pansSideways?: boolean
}

/** A card or a DON!! that can be tapped and dragged. */
export function DragButton({ item, pansSideways, className, style, ...props }: DragButtonProps) {
  const id = item.kind === 'card' ? `card:${item.from}:${item.uid}` : `don:${item.donId}`
  const { setNodeRef, listeners, isDragging } = useDraggable({ id, data: item })
  return (
    <button
      ref={setNodeRef}
      type="button"
      className={cn(cardButtonClass, 'cursor-grab', isDragging && 'opacity-35', className)}
      style={{ touchAction: pansSideways ? 'pan-x' : 'none', ...style }}
      {...listeners}
      {...props}
    />
  )
}
