import { readDateField, toDateField } from '@/lib/base/manila-time'

type Pin = { showcase_priority: number; showcase_until: string | null }

export type PinForm = { priority: string; expires: string }

export const toPinForm = (pin: Pin): PinForm => ({
  priority: String(pin.showcase_priority),
  expires: pin.showcase_until ? toDateField(pin.showcase_until) : '',
})

export function readPinForm({ priority, expires }: PinForm, stored: Pin): Pin {
  const showcase_priority = Math.trunc(Number(priority)) || 0
  // The field has no seconds, so an unchanged one keeps the saved time.
  if (expires === toPinForm(stored).expires) {
    return { showcase_priority, showcase_until: stored.showcase_until }
  }
  return { showcase_priority, showcase_until: expires ? readDateField(expires).toISOString() : null }
}
