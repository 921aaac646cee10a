import { queryOptions } from '@tanstack/react-query'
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

/** The form's initial values, read each time the form is opened. */
export const reservationQuery = (id: string) =>
  queryOptions({
    queryKey: ['reservation', id],
    gcTime: 0,
    staleTime: 0,
    queryFn: async () => {
      const { data } = await supabase
        .from('listings')
        .select('id, reserved_until, allow_backup_inquiries, reserved_for_username, reserved_note')
        .eq('id', id)
        .single()
        .throwOnError()
      return startReservationForm(data, Date.now())
    },
  })

export async function reserveListing(id: string, form: ReservationForm) {
  const hours = Number(form.duration === 'custom' ? form.customHours : form.duration)
  if (!(hours >= 1 && hours <= 168)) throw new Error('Duration must be between 1 and 168 hours')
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
