import { containsInput } from '@/lib/base/entered-input'
import { hasOpenOverlay } from './open-overlay'

const THRESHOLD_PX = 80
const DEAD_ZONE_PX = 10
const RELOAD_DELAY_MS = 120

/** Reloads the page when it is pulled down from its top, since a web view has no such gesture. */
export function installPullToRefresh(signal: AbortSignal) {
  const indicator = document.createElement('div')
  indicator.className =
    'pointer-events-none fixed top-0 left-1/2 z-[100] rounded-b-md bg-raised px-4 pt-safe-2 pb-2 font-semibold text-gold text-sm shadow-float transition-transform duration-150'
  document.body.append(indicator)
  show(0)

  let startY: number | null = null
  let isPulling = false

  function show(progress: number, text = 'Pull to refresh') {
    indicator.textContent = text
    indicator.style.transform = `translate(-50%, ${(progress * 100 - 100).toFixed(1)}%)`
  }

  function letGo() {
    startY = null
    isPulling = false
    show(0)
  }

  const onStart = ({ target, touches }: TouchEvent) => {
    const canPull = window.scrollY <= 0 && !hasOpenOverlay() && !isInsideScroller(target) && !containsInput()
    startY = canPull ? touches[0]!.clientY : null
    isPulling = false
  }

  const onMove = ({ touches }: TouchEvent) => {
    if (startY === null) return
    const distance = touches[0]!.clientY - startY
    if (distance <= DEAD_ZONE_PX || window.scrollY > 0) return
    isPulling = true
    const progress = Math.min(1, distance / THRESHOLD_PX)
    show(progress, progress === 1 ? 'Release to refresh' : undefined)
  }

  const onEnd = ({ changedTouches }: TouchEvent) => {
    if (startY === null || !isPulling) return letGo()
    const distance = (changedTouches[0]?.clientY ?? startY) - startY
    letGo()
    if (distance < THRESHOLD_PX) return
    show(1, 'Refreshing…')
    setTimeout(() => window.location.reload(), RELOAD_DELAY_MS)
  }

  const options = { passive: true, signal }
  document.addEventListener('touchstart', onStart, options)
  document.addEventListener('touchmove', onMove, options)
  document.addEventListener('touchend', onEnd, options)
  document.addEventListener('touchcancel', letGo, options)
  signal.addEventListener('abort', () => indicator.remove())
}

/** Whether the element is in a scrollable area, where pulling down scrolls that area and not the page. */
function isInsideScroller(target: EventTarget | null): boolean {
  for (let element = target as Element | null; element; element = element.parentElement) {
    if (element === document.body) return false
    const canScroll = element.scrollHeight > element.clientHeight
    if (canScroll && /auto|scroll/.test(getComputedStyle(element).overflowY)) return true
  }
  return false
}
