import type { TablesInsert } from '@/lib/backend/database-types'
import { readQuantity } from '@/lib/listings/listing-quantity'
import { toMarketLinkColumns } from './market-link-columns'
import { findReference, needsOfficialCard, type SellForm } from './sell-form'

/**
 * Returns the row of a new listing, without what the seller entered for another category. The database itself
 * sets the status, so that the listing waits for approval.
 */
export function toListingRow(form: SellForm, sellerId: string): TablesInsert<'listings'> {
  const { category } = form
  const defaults = toDefaults(form)
  const isSingle = category === 'singles'
  const isSealed = category === 'sealed'
  const isSlab = category === 'slabs'
  const quantity = readQuantity(form.quantity)
  const card = needsOfficialCard(form) ? form.card : null
  return {
    ...defaults,
    shipping_notes: defaults.shipping_notes || null,

    seller_id: sellerId,
    title: form.title.trim(),
    price: Number(form.price),
    category,
    game: form.game,
    condition: form.condition,
    language: form.language,
    description: form.description.trim() || null,
    location: form.location || null,
    quantity_total: quantity,
    quantity_available: quantity,
    quantity_sold: 0,

    set_name: isSingle || isSealed ? form.setName.trim() || null : null,
    picked_card: card?.code || null,
    picked_game: card?.game || null,
    card_number: isSingle ? form.cardNumber.trim() || null : null,
    rarity: isSingle ? form.rarity || null : null,
    foil_type: isSingle ? form.foilType || null : null,
    grading_company: isSlab ? form.gradingCompany || null : null,
    grade: isSlab ? form.grade || null : null,
    cert_number: isSlab ? form.certNumber || null : null,
    label_type: isSlab ? form.labelType || null : null,
    slab_condition: isSlab ? form.slabCondition || null : null,
    sealed_product_type: isSealed ? form.sealedProductType || null : null,
    seal_condition: isSealed ? form.sealCondition || null : null,

    ...toMarketLinkColumns({
      ...form,
      card,
      reference: findReference(form),
    }),
  }
}

/** Returns the selling terms to save for the next listing. */
export function toDefaults({ terms }: SellForm) {
  return {
    ...terms,
    shipping_notes: terms.shipping_notes.trim(),
    meetup_locations: terms.meetup_available ? terms.meetup_locations : [],
  }
}
