/*
 * Detects long presses with listeners on the window, so cards need only the data attribute and no
 * handlers. A press starts a timer, and moving too far or letting go cancels it. If the timer runs
 * out, the press is reported and the click that follows is kept from the card.
 */
import { useEffect, useEffectEvent } from 'react'

type LongPressOptions = { delay?: number; moveTolerance?: number; enabled?: boolean }

/**
 * The press often lands on something inside the card, so the search climbs to the nearest marked
 * ancestor.
 */
const findCard = ({ target }: Event) =>
  target instanceof Element ? target.closest<HTMLElement>('[data-card-uid]') : null

/** Calls `onLongPress` for a long press on any element in the window with `data-card-uid`. */
export function useGlobalCardLongPress(
  onLongPress: (uid: string, element: HTMLElement) => void,
  { delay = 450, moveTolerance = 10, enabled = true }: LongPressOptions = {},
) {
  // Calls the latest callback without being a dependency of the effect, so a new function on each
  // render does not remove the listeners in the middle of a press.
  const report = useEffectEvent(onLongPress)

  useEffect(() => {
    if (!enabled) return
    let press: { x: number; y: number; timer: number } | undefined
    let swallowsClick = false

    function cancel() {
      // Leaves swallowsClick alone on purpose: pointerup runs this before the click arrives, and
      // the click still has to be swallowed.
      clearTimeout(press?.timer)
      press = undefined
    }

    function start(event: PointerEvent) {
      // A long press may end without a click. The next tap's click must not be swallowed instead
      swallowsClick = false
      const element = findCard(event)
      const uid = element?.dataset.cardUid
      if (!uid || event.button !== 0) return
      cancel()
      const timer = window.setTimeout(() => {
        swallowsClick = true
        element.blur()
        report(uid, element)
        navigator.vibrate?.(15)
      }, delay)
      press = { x: event.clientX, y: event.clientY, timer }
    }

    function move({ clientX, clientY }: PointerEvent) {
      // The distance counts from where the press began. Moving by 6 and 8 pixels makes exactly 10,
      // which the default tolerance still allows.
      if (press && Math.hypot(clientX - press.x, clientY - press.y) > moveTolerance) cancel()
    }

    function swallowClick(event: MouseEvent) {
      // Clicks made with the keyboard have a detail of 0 and pass through.
      const isFromKeyboard = event.detail === 0
      if (swallowsClick && !isFromKeyboard) event.stopPropagation()
      swallowsClick = false
    }

    const listening = new AbortController()
    const { signal } = listening
    // Capturing on the window comes before the handlers of the elements, which is what lets
    // swallowClick stop a click in time.
    const passive = { signal, passive: true, capture: true }
    window.addEventListener('pointerdown', start, passive)
    window.addEventListener('pointermove', move, passive)
    window.addEventListener('pointerup', cancel, passive)
    window.addEventListener('pointercancel', cancel, passive)
    window.addEventListener('click', swallowClick, passive)
    // Registered apart from the others because it calls preventDefault, which a passive listener
    // may not do.
    window.addEventListener('contextmenu', (event) => findCard(event) && event.preventDefault(), { signal })
    return () => {
      listening.abort()
      // Aborting removes the listeners but not a running timer, which could otherwise report a
      // press after unmounting.
      cancel()
    }
  }, [delay, moveTolerance, enabled])
}
