import { queryOptions, useQueryClient } from '@tanstack/react-query'
import type { SaveAttempt } from '@/lib/backend/add-row'
import type { TablesUpdate } from '@/lib/backend/database-types'
import { supabase } from '@/lib/backend/supabase'
import { pickEdited } from '@/lib/base/pick-edited'
import { type AddressForm, toAddressColumns } from './address-form'

const GONE = 'This address no longer exists.'

/** The default address first, then the newest. */
export const addressesQuery = (userId: string) =>
  queryOptions({
    queryKey: ['user-addresses', userId],
    queryFn: async () => {
      const { data } = await supabase
        .from('user_addresses')
        .select()
        .eq('user_id', userId)
        .order('is_default', { ascending: false })
        .order('created_at', { ascending: false })
        .throwOnError()
      return data
    },
  })

export function useRefreshAddresses(userId: string) {
  const queryClient = useQueryClient()
  return () => queryClient.invalidateQueries({ queryKey: addressesQuery(userId).queryKey })
}

export async function addAddress({ id, store }: SaveAttempt, user_id: string, form: AddressForm) {
  const addresses = supabase.from('user_addresses')
  await store('user_addresses', () =>
    addresses.insert({ ...toAddressColumns(form), user_id, id }).throwOnError(),
  )
}

export async function editAddress(id: string, form: AddressForm, edited: Partial<AddressForm>) {
  const { address_line, city, province, postal_code } = form
  const place = { address_line, city, province, postal_code }
  // Saves the parts of a place together: with a street from this device and a city from another one, parcels
  // would get lost.
  const isMoved = Object.keys(place).some((name) => name in edited)
  const change = pickEdited(toAddressColumns(form), isMoved ? { ...edited, ...place } : edited)
  if (Object.keys(change).length > 0) await updateAddress(id, change)
}

/** The database unsets the previous default. */
export const setDefaultAddress = (id: string) => updateAddress(id, { is_default: true })

export async function deleteAddress(id: string) {
  const { data } = await supabase.from('user_addresses').delete().eq('id', id).select('id').throwOnError()
  if (data.length === 0) throw new Error(GONE)
}

async function updateAddress(id: string, change: TablesUpdate<'user_addresses'>) {
  const { data } = await supabase
    .from('user_addresses')
    .update(change)
    .eq('id', id)
    .select('id')
    .throwOnError()
  if (data.length === 0) throw new Error(GONE)
}
