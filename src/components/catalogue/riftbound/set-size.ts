/*
 * Words a set's size: a total of 24 with 20 printed gives "24 cards · printed 20".
 */
import type { RiftboundSetSummary } from '@/lib/catalogue/riftbound/riftbound-sets.server'

/**
 * Without a total it counts the synced cards, and a printed total of null or 0 is left out.
 */
export function describeSetSize({ total, synced_card_count, printed_total }: RiftboundSetSummary): string {
  return `${total ?? synced_card_count} cards${printed_total ? ` · printed ${printed_total}` : ''}`
}
