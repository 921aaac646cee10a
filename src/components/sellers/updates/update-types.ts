/*
 * Gives each kind of update its label, icon and colour, for the composer's chips and the cards
 * alike. The first entry is also the composer's initial choice and what `typeMeta` returns for an
 * unknown value, so reordering the list can change both.
 */
import { CalendarIcon, GavelIcon, MegaphoneIcon, PackageIcon, RadioIcon, SparklesIcon } from 'lucide-react'

/** The kinds of update, in the composer's order. */
export const TYPES = [
  { value: 'general', label: 'Update', icon: MegaphoneIcon, className: 'text-ink-soft' },
  { value: 'stock', label: 'Restock', icon: PackageIcon, className: 'text-good' },
  { value: 'preorder', label: 'Preorder', icon: SparklesIcon, className: 'text-gold-light' },
  { value: 'break', label: 'Live break', icon: RadioIcon, className: 'text-bad' },
  { value: 'auction', label: 'Auction', icon: GavelIcon, className: 'text-warn' },
  { value: 'event', label: 'Event', icon: CalendarIcon, className: 'text-info' },
] as const

export const typeMeta = (value: string) => TYPES.find((type) => type.value === value) ?? TYPES[0]
