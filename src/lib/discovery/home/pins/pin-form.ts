import { MINUTE } from '@/lib/base/time-units'

type Pin = { showcase_priority: number; showcase_until: string | null }

/** The texts of the two fields. The expiry is in the viewer's own time, to the minute. */
export type PinForm = { priority: string; expires: string }

export const toPinForm = (pin: Pin): PinForm => ({
  priority: String(pin.showcase_priority),
  expires: toLocalMinute(pin.showcase_until),
})

export function readPinForm({ priority, expires }: PinForm, stored: Pin): Pin {
  const showcase_priority = Math.trunc(Number(priority)) || 0
  // The field holds no seconds, and cannot tell apart the two hours of a night in which clocks go back.
  if (expires === toLocalMinute(stored.showcase_until)) {
    return { showcase_priority, showcase_until: stored.showcase_until }
  }
  return { showcase_priority, showcase_until: expires ? new Date(expires).toISOString() : null }
}

function toLocalMinute(timestamp: string | null): string {
  if (!timestamp) return ''
  const time = new Date(timestamp)
  return new Date(time.getTime() - time.getTimezoneOffset() * MINUTE).toISOString().slice(0, 16)
}
