import type { Tables } from '@/lib/backend/database-types'

export type Address = Tables<'user_addresses'>
export type AddressForm = typeof EMPTY_FORM

export const LABEL_PRESETS = ['Home', 'Office', 'Shop', 'Custom']

export const EMPTY_FORM = {
  label: 'Home',
  full_name: '',
  contact_number: '',
  address_line: '',
  city: '',
  province: '',
  postal_code: '',
  is_default: false,
}

export const MAX_LENGTHS = {
  label: 40,
  full_name: 120,
  contact_number: 32,
  address_line: 400,
  city: 80,
  province: 80,
  postal_code: 16,
}

export function toAddressForm(address: Address): AddressForm {
  const { label, full_name, contact_number, address_line, is_default } = address
  return {
    label,
    full_name,
    contact_number,
    address_line,
    city: address.city ?? '',
    province: address.province ?? '',
    postal_code: address.postal_code ?? '',
    is_default,
  }
}

export const isAddressComplete = (form: AddressForm) =>
  [form.full_name, form.contact_number, form.address_line].every((text) => text.trim() !== '')

export function toAddressColumns(form: AddressForm) {
  return {
    label: form.label.trim() || 'Home',
    full_name: form.full_name.trim(),
    contact_number: form.contact_number.trim(),
    address_line: form.address_line.trim(),
    city: form.city.trim() || null,
    province: form.province.trim() || null,
    postal_code: form.postal_code.trim() || null,
    is_default: form.is_default,
  }
}
