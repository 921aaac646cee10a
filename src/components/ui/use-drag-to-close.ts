import { type PointerEvent, useRef } from 'react'

const CLOSE_AFTER_PX = 90

/**
 * Lets users close a sheet by dragging its header down. Spread the result on the header; `close` runs if the
 * finger lets go far enough down.
 */
export function useDragToClose(close: () => void) {
  const startY = useRef<number | null>(null)

  const sheetOf = (event: PointerEvent<HTMLElement>) =>
    event.currentTarget.closest<HTMLElement>('[role="dialog"]')
  const distance = (event: PointerEvent) => Math.max(0, event.clientY - (startY.current ?? event.clientY))

  function letGo(event: PointerEvent<HTMLElement>) {
    const sheet = sheetOf(event)
    if (startY.current === null || !sheet) return
    const pulled = distance(event)
    startY.current = null
    if (event.type === 'pointerup' && pulled > CLOSE_AFTER_PX) return close()
    sheet.style.transition = 'translate 150ms ease-out'
    sheet.style.translate = ''
  }

  return {
    onPointerDown(event: PointerEvent<HTMLElement>) {
      const isSheet = window.matchMedia('(width < 40rem)').matches
      if (!isSheet || event.pointerType === 'mouse' || (event.target as Element).closest('button, a')) return
      startY.current = event.clientY
      event.currentTarget.setPointerCapture(event.pointerId)
    },
    onPointerMove(event: PointerEvent<HTMLElement>) {
      const sheet = sheetOf(event)
      if (startY.current === null || !sheet) return
      sheet.style.transition = 'none'
      sheet.style.translate = `0 ${distance(event)}px`
    },
    onPointerUp: letGo,
    onPointerCancel: letGo,
  }
}
