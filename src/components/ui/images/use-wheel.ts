import { type RefObject, useEffect, useEffectEvent } from 'react'

/** Adds its own `wheel` listener: React's are passive, and can't keep the browser from zooming the page. */
export function useWheel(
  frame: RefObject<HTMLElement | null>,
  turn: (event: WheelEvent) => void,
  isMeant: (event: WheelEvent) => boolean = () => true,
) {
  const onTurn = useEffectEvent((event: WheelEvent) => {
    if (!isMeant(event)) return
    event.preventDefault()
    turn(event)
  })
  useEffect(() => {
    const element = frame.current
    const onWheel = (event: WheelEvent) => onTurn(event)
    element?.addEventListener('wheel', onWheel, { passive: false })
    return () => element?.removeEventListener('wheel', onWheel)
  }, [frame])
}
