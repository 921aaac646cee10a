import type { Tables } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import { HOUR } from '@/lib/base/time-units'

export const DURATIONS = [
  { value: '1', label: '1 hour' },
  { value: '12', label: '12 hours' },
  { value: '24', label: '24 hours' },
  { value: '48', label: '48 hours' },
  { value: 'custom', label: 'Custom…' },
]

export type ReservableListing = Pick<
  Tables<'listings'>,
  'id' | 'reserved_until' | 'allow_backup_inquiries' | 'reserved_for_username' | 'reserved_note'
>

export type ReservationForm = ReturnType<typeof startReservationForm>

/** Returns the form's initial values. For a listing on hold, the duration is the number of hours left. */
export function startReservationForm(listing: ReservableListing, now: number) {
  const { reserved_until: until } = listing
  return {
    duration: until ? 'custom' : '24',
    customHours: until ? String(Math.max(Math.round((Date.parse(until) - now) / HOUR), 1)) : '6',
    allowsBackup: listing.allow_backup_inquiries,
    reservedFor: listing.reserved_for_username ?? '',
    note: listing.reserved_note ?? '',
  }
}

/** With `mustBeFree`, it doesn't replace a reservation that was made on another device. */
export async function reserveListing(id: string, form: ReservationForm, mustBeFree: boolean) {
  const hours = Number(form.duration === 'custom' ? form.customHours : form.duration)
  if (!(hours >= 1 && hours <= 168)) throw new Error('Duration must be between 1 and 168 hours')
  if (mustBeFree) {
    const listing = supabase.from('listings').select('reserved_until').eq('id', id).single()
    if ((await listing.throwOnError()).data.reserved_until)
      throw new Error(
        'This listing has been reserved in the meantime. Submit again to replace that reservation.',
      )
  }
  await supabase
    .rpc('reserve_listing', {
      _id: id,
      _hours: hours,
      _allow_backup: form.allowsBackup,
      _reserved_for_username: form.reservedFor.trim() || undefined,
      _note: form.note.trim() || undefined,
    })
    .throwOnError()
}
