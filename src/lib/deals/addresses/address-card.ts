/** A copy of a saved address, as a message contains it. Any of its fields may be null. */
export type AddressCard = Record<
  'label' | 'full_name' | 'contact_number' | 'address_line' | 'city' | 'province' | 'postal_code',
  string | null
>

/**
 * Copies only these seven fields. A saved address also contains its owner's id and whether it is their
 * default.
 */
export function toAddressCard(address: AddressCard): AddressCard {
  const { label, full_name, contact_number, address_line, city, province, postal_code } = address
  return { label, full_name, contact_number, address_line, city, province, postal_code }
}

const join = (parts: (string | null)[], separator: string) => parts.filter(Boolean).join(separator)
const regionOf = (card: AddressCard) => join([card.city, card.province, card.postal_code], ', ')
const fullAddressOf = (card: AddressCard) => join([card.address_line, regionOf(card)], ', ')

/** The street, and below it city, province and postal code. */
export const formatAddressLines = (card: AddressCard) => join([card.address_line, regionOf(card)], '\n')

export function formatAddressCardText(card: AddressCard): string {
  return [
    card.label ? `Shipping Details (${card.label})` : 'Shipping Details',
    `Name: ${card.full_name ?? ''}`,
    `Contact: ${card.contact_number ?? ''}`,
    `Address: ${fullAddressOf(card)}`,
  ].join('\n')
}

export function mapSearchUrl(card: AddressCard): string | null {
  const address = fullAddressOf(card)
  return address ? `https://www.google.com/maps/search/?api=1&query=${encodeURIComponent(address)}` : null
}
