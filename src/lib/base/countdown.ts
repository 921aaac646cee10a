import { useEffect, useState } from 'react'
import { useMounted } from './use-mounted'

const SECOND = 1000

/**
 * Returns the ms left until `endsAt`, updated each second; `null` until hydration, so that server and browser
 * render the same.
 */
export function useCountdown(endsAt: string | null | undefined): number | null {
  const end = endsAt ? Date.parse(endsAt) : 0
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    setNow(Date.now())
    if (end <= Date.now()) return
    const timer = setInterval(() => {
      setNow(Date.now())
      if (end <= Date.now()) clearInterval(timer)
    }, SECOND)
    return () => clearInterval(timer)
  }, [end])
  return useMounted() ? Math.max(0, end - now) : null
}

function splitTime(ms: number) {
  const seconds = Math.floor(ms / SECOND)
  return {
    hours: Math.floor(seconds / 3600),
    minutes: Math.floor(seconds / 60) % 60,
    seconds: seconds % 60,
  }
}

/** "2d 3h 4m", "3h 4m 5s", "4m 5s", "5s" or "Ended". */
export function formatRemaining(ms: number): string {
  if (ms <= 0) return 'Ended'
  const { hours, minutes, seconds } = splitTime(ms)
  if (hours >= 24) return `${Math.floor(hours / 24)}d ${hours % 24}h ${minutes}m`
  if (hours > 0) return `${hours}h ${minutes}m ${seconds}s`
  return minutes > 0 ? `${minutes}m ${seconds}s` : `${seconds}s`
}

/** "01:00:00". Days are counted as hours. */
export function formatClock(ms: number): string {
  const { hours, minutes, seconds } = splitTime(ms)
  return [hours, minutes, seconds].map((part) => String(part).padStart(2, '0')).join(':')
}
