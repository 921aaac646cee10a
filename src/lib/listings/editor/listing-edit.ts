import type { TablesUpdate } from '@/lib/backend/database-types'
import type { ReferenceLinks } from '@/lib/catalogue/market-reference/reference-links'
import { readQuantity, totalQuantity } from '@/lib/listings/listing-quantity'
import type { EditedListing } from './edited-listing-queries'

/** The values of the listing editor's form. Strings are the text as typed, empty if nothing is saved. */
export type ListingEditForm = ReferenceLinks & {
  title: string
  price: string
  description: string
  category: string
  game: string
  condition: string
  language: string
  quantity: string
  location: string
  shipping_available: boolean
  meetup_available: boolean
  shipping_notes: string
  grading_company: string
  grade: string
}

export function fillEditForm(listing: EditedListing): ListingEditForm {
  return {
    title: listing.title,
    price: String(listing.price),
    description: listing.description ?? '',
    category: listing.category,
    game: listing.game,
    condition: listing.condition,
    language: listing.language ?? 'english',
    quantity: String(listing.quantity_available),
    location: listing.location ?? '',
    shipping_available: listing.shipping_available,
    meetup_available: listing.meetup_available,
    shipping_notes: listing.shipping_notes ?? '',
    grading_company: listing.grading_company ?? '',
    grade: listing.grade ?? '',
    ref_collectr_url: listing.ref_collectr_url ?? '',
    ref_ebay_url: listing.ref_ebay_url ?? '',
    ref_pricecharting_url: listing.ref_pricecharting_url ?? '',
    ref_yuyutei_url: listing.ref_yuyutei_url ?? '',
    ref_custom_note: listing.ref_custom_note ?? '',
  }
}

const ITEM_FIELDS = [
  'title',
  'price',
  'description',
  'category',
  'game',
  'condition',
  'language',
  'location',
  'shipping_available',
  'meetup_available',
  'shipping_notes',
  'grading_company',
  'grade',
] as const
const REFERENCE_FIELDS = [
  'ref_collectr_url',
  'ref_ebay_url',
  'ref_pricecharting_url',
  'ref_yuyutei_url',
  'ref_custom_note',
] as const

/**
 * Every field that the edit history can contain, in its order. private.named_listing_fields must have the
 * same list.
 */
export const EDITED_FIELDS = [
  ...ITEM_FIELDS,
  'market_reference_variant',
  ...REFERENCE_FIELDS,
  'photos',
] as const
export type ChangedField = (typeof EDITED_FIELDS)[number]

export function listChangedFields(
  form: ListingEditForm,
  listing: EditedListing,
  other: { isVariantChanged: boolean; arePhotosChanged: boolean },
): ChangedField[] {
  const stored = fillEditForm(listing)
  const isChanged = (field: keyof ListingEditForm) =>
    field === 'title'
      ? form.title.trim() !== stored.title
      : field === 'price'
        ? Number(form.price) !== listing.price
        : form[field] !== stored[field]
  return [
    ...ITEM_FIELDS.filter(isChanged),
    ...(other.isVariantChanged ? (['market_reference_variant'] as const) : []),
    ...REFERENCE_FIELDS.filter(isChanged),
    ...(other.arePhotosChanged ? (['photos'] as const) : []),
  ]
}

/** Fields whose change needs a review. private.is_major_edit must have the same rule. */
const MAJOR_FIELDS: readonly ChangedField[] = [
  'title',
  'category',
  'game',
  'grade',
  'grading_company',
  'photos',
]

/**
 * Whether the listing has the status `needs_review` after a seller's save. private.guard_listing_columns must
 * have the same rule.
 */
export function needsReview(status: string, changed: readonly ChangedField[]): boolean {
  if (status === 'pending') return false
  return (
    status === 'rejected' ||
    status === 'needs_review' ||
    changed.some((field) => MAJOR_FIELDS.includes(field))
  )
}

/** Returns every column that the form determines, with the value to save. */
export function toColumns(form: ListingEditForm, listing: EditedListing): TablesUpdate<'listings'> {
  const hasNewLanguage = form.language !== fillEditForm(listing).language
  const isSlab = form.category === 'slabs'
  const available = readQuantity(form.quantity)
  const columns: TablesUpdate<'listings'> = {
    title: form.title.trim(),
    price: Number(form.price),
    description: textOrNull(form.description),
    category: form.category,
    game: form.game,
    condition: form.condition,
    // Accessories may have no language, which the form shows as English.
    language: hasNewLanguage ? form.language : listing.language,
    quantity_available: available,
    quantity_total: totalQuantity(available, listing),
    location: textOrNull(form.location),
    shipping_available: form.shipping_available,
    meetup_available: form.meetup_available,
    shipping_notes: textOrNull(form.shipping_notes),
    grading_company: isSlab ? textOrNull(form.grading_company) : null,
    grade: isSlab ? textOrNull(form.grade) : null,
  }
  for (const field of REFERENCE_FIELDS) columns[field] = textOrNull(form[field])
  return columns
}

const textOrNull = (text: string) => text.trim() || null

/**
 * Returns only the columns that differ from the listing as it was read. Changes saved elsewhere in the
 * meantime, such as a new price, are thus preserved. The columns in `sent` are always included, because a
 * save that seemed to fail may have written them.
 */
export function pickChanges(
  columns: TablesUpdate<'listings'>,
  listing: EditedListing,
  sent: TablesUpdate<'listings'> = {},
): TablesUpdate<'listings'> {
  return Object.fromEntries(
    Object.entries(columns).filter(
      ([column, value]) => column in sent || value !== listing[column as keyof EditedListing],
    ),
  )
}

type Placed = { display_order: number }

/**
 * Returns the positions of new photos. They first fill the positions of removed photos, starting with the
 * cover's, and then follow the last photo.
 */
export function findNewPlaces(
  stored: readonly Placed[],
  removed: readonly Placed[],
  count: number,
): number[] {
  const places = removed.map(({ display_order }) => display_order)
  const last = Math.max(0, ...stored.map(({ display_order }) => display_order))
  for (let place = last + 1; places.length < count; place++) places.push(place)
  return places.slice(0, count)
}
