/*
 * Holds the initial state of the auction form and checks a filled-in one. Amounts and the duration
 * stay strings while the form is edited, and the schema converts them into column values. The
 * photos and the duration don't become columns: the slots are only checked for their required
 * files, and the duration is returned in milliseconds.
 */
import { z } from 'zod'
import { HOUR } from '@/lib/base/time-units'
import { checkForm, orEmpty, pesos, textUpTo } from '@/lib/community/form-rules'

export const SLOT_DEFS = [
  { key: 'front', label: 'Front photo *', isRequired: true, role: 'front' },
  { key: 'back', label: 'Back photo *', isRequired: true, role: 'back' },
  { key: 'extra1', label: 'Extra 1', isRequired: false, role: 'corner' },
  { key: 'extra2', label: 'Extra 2', isRequired: false, role: 'edge' },
  { key: 'extra3', label: 'Extra 3', isRequired: false, role: 'surface' },
  { key: 'extra4', label: 'Extra 4', isRequired: false, role: 'other' },
]

export type PhotoSlotState = (typeof SLOT_DEFS)[number] & { file: File | null }

/**
 * The values are hours, kept as strings like the other form fields; the schema converts them to
 * numbers.
 */
export const DURATIONS = [
  { value: '1', label: '1 hour' },
  { value: '6', label: '6 hours' },
  { value: '12', label: '12 hours' },
  { value: '24', label: '24 hours' },
  { value: '72', label: '3 days' },
  { value: '168', label: '7 days' },
]

export const EMPTY_AUCTION_FORM = {
  title: '',
  description: '',
  game: 'pokemon',
  category: 'singles',
  condition: 'near_mint',
  language: 'english',
  location: '',
  starting_bid: '',
  reserve_price: '',
  buy_now_price: '',
  no_reserve: false,
  duration_hours: '24',
  slots: SLOT_DEFS.map((slot): PhotoSlotState => ({ ...slot, file: null })),
}

export type AuctionForm = typeof EMPTY_AUCTION_FORM

/**
 * The title is trimmed before it is measured, so " ab " counts as 2 characters and fails.
 */
const auctionSchema = z.object({
  title: z.string().trim().min(3, 'The title needs at least 3 characters').pipe(textUpTo('The title', 120)),
  description: textUpTo('The description', 2000),
  game: z.string().min(1),
  category: z.string().min(1),
  condition: z.string().min(1),
  language: z.string().min(1),
  location: orEmpty(textUpTo('The location', 80)),
  starting_bid: pesos('The starting bid', 1),
  reserve_price: orEmpty(pesos('The reserve price')),
  buy_now_price: orEmpty(pesos('The Buy It Now price')),
  no_reserve: z.boolean(),
  duration_hours: z.string().transform(Number).pipe(z.int().min(1)),
})

/**
 * Returns the auction's columns, or throws the form's first error. The end is calculated later, because the
 * photos have to be uploaded first.
 */
export function checkAuctionForm(form: AuctionForm) {
  // Blanking the reserve before the check means that an amount left over from before "No Reserve"
  // was chosen is neither saved nor able to fail the form.
  const reserve_price = form.no_reserve ? '' : form.reserve_price
  const { duration_hours, ...columns } = checkForm(auctionSchema, { ...form, reserve_price })
  // This runs after the schema, so a faulty field is reported before a missing photo.
  if (form.slots.some(({ isRequired, file }) => isRequired && !file)) {
    throw new Error('Front and back photos are required for auctions.')
  }
  return { columns, durationMs: duration_hours * HOUR }
}
