/*
 * Draws the grip of one border line and turns presses and arrow keys into requests to move it. A
 * press is handed on to the gesture hook, which follows the pointer from there. Arrow keys are
 * handled here and reported as an inward distance in shares of the photo. The position itself
 * comes from the parent as value.
 */
import type { KeyboardEvent, PointerEvent } from 'react'
import { cn } from '@/lib/base/cn'
import { useIsMobile } from '@/lib/base/use-is-mobile'
import { isTopOrBottom } from '@/lib/collector/pregrade/borders/centering'
import type { Handle } from '@/lib/collector/pregrade/borders/snapping'
import { percent, type ScreenPoint, travelToPhotoSpace } from '@/lib/collector/pregrade/borders/spaces'

/**
 * Unit steps in screen directions, where y grows downward.
 */
const ARROWS: Record<string, ScreenPoint> = {
  ArrowUp: { x: 0, y: -1 },
  ArrowRight: { x: 1, y: 0 },
  ArrowDown: { x: 0, y: 1 },
  ArrowLeft: { x: -1, y: 0 },
}
/**
 * A share of the photo's size: one press moves the line by 0.2%, or by 1% with Shift. In fine mode
 * the parent multiplies this by 0.3, which gives 0.06%.
 */
const KEY_STEP = 0.002
const SHIFT_KEY_STEP = 0.01

type GuideHandleProps = {
  handle: Handle
  /**
   * Distance from the handle's own edge of the photo, as a share of its size.
   */
  value: number
  /**
   * The button is scaled by the inverse, so it keeps its size on screen while the photo grows. At
   * zoom 2 it is drawn at scale 0.5.
   */
  zoom: number
  isModified: boolean
  isDragged: boolean
  disabled: boolean
  onPress: (event: PointerEvent) => void
  /** Called by the arrow keys, with the distance by which the line should move inward. */
  onNudge: (distance: number) => void
}

export function GuideHandle({
  handle: { layer, edge },
  value,
  zoom,
  isModified,
  isDragged,
  disabled,
  onPress,
  onNudge,
}: GuideHandleProps) {
  const isMobile = useIsMobile()
  // CSS positions count from the top left, so values for the right and bottom edges are turned
  // round: 0.1 on the right edge becomes 90%.
  const along = percent(edge === 't' || edge === 'l' ? value : 1 - value)

  function nudge(event: KeyboardEvent) {
    const arrow = ARROWS[event.key]
    // Leaves other keys, such as Tab, to the browser. For arrow keys the default is prevented, or
    // the page would scroll as well.
    if (!arrow) return
    event.preventDefault()
    // With a photo size of 1 by 1, the unit step gives only a direction, which the key step then
    // scales. A result of 0 moves nothing.
    const direction = travelToPhotoSpace(edge, arrow, { width: 1, height: 1 })
    if (direction) onNudge(direction * (event.shiftKey ? SHIFT_KEY_STEP : KEY_STEP))
  }

  return (
    <button
      type="button"
      aria-label={`Drag ${layer} ${edge} guide`}
      aria-keyshortcuts={isTopOrBottom(edge) ? 'ArrowUp ArrowDown' : 'ArrowLeft ArrowRight'}
      disabled={disabled}
      className={cn(
        '-translate-1/2 absolute grid size-11 place-items-center rounded-sm -outline-offset-6 disabled:pointer-events-none',
        isTopOrBottom(edge) ? 'cursor-ns-resize' : 'cursor-ew-resize',
      )}
      style={{
        scale: 1 / zoom,
        ...(isTopOrBottom(edge) ? { left: '50%', top: along } : { left: along, top: '50%' }),
      }}
      onPointerDown={onPress}
      onKeyDown={nudge}
    >
      <span
        className={cn(
          'rounded-[4px] border border-black/60',
          isMobile ? 'size-5.5' : 'size-3.5',
          layer === 'outer' ? 'bg-card-edge' : 'bg-warn',
          isModified && 'ring-2 ring-white',
          isDragged && 'scale-140',
          !isModified && !isDragged && 'opacity-70',
        )}
      />
    </button>
  )
}
