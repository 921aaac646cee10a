import { readDateField, toDateField } from '@/lib/base/manila-time'

type Pin = { showcase_priority: number; showcase_until: string | null }

export type PinForm = { priority: string; expires: string }

export const toPinForm = (pin: Pin): PinForm => ({
  priority: String(pin.showcase_priority),
  expires: pin.showcase_until ? toDateField(pin.showcase_until) : '',
})

export function readPinForm({ priority, expires }: PinForm, stored: Pin): Partial<Pin> {
  const shown = toPinForm(stored)
  const until = expires ? readDateField(expires).toISOString() : null
  return {
    // If a colleague has unfeatured the listing, an unchanged priority would return it to the home page.
    ...(priority !== shown.priority && { showcase_priority: Math.trunc(Number(priority)) || 0 }),
    // The field has no seconds, so an unchanged one keeps the saved time.
    showcase_until: expires === shown.expires ? stored.showcase_until : until,
  }
}
