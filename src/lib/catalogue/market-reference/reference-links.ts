/** Links and a note with which a seller backs up a price. Empty strings mean that none was given. */
export type ReferenceLinks = {
  ref_collectr_url: string
  ref_ebay_url: string
  ref_pricecharting_url: string
  ref_yuyutei_url: string
  ref_custom_note: string
}

/** The same fields as columns of a listing. */
export type StoredReferences = { [Field in keyof ReferenceLinks]: string | null }

export const EMPTY_REFS: ReferenceLinks = {
  ref_collectr_url: '',
  ref_ebay_url: '',
  ref_pricecharting_url: '',
  ref_yuyutei_url: '',
  ref_custom_note: '',
}

export const MAX_REFERENCE_NOTE = 500

export const REF_FIELDS = [
  {
    key: 'ref_collectr_url',
    label: 'Collectr link',
    placeholder: 'https://app.getcollectr.com/explore/product/...',
  },
  {
    key: 'ref_ebay_url',
    label: 'eBay sold listing link',
    placeholder: 'https://www.ebay.com/itm/...',
  },
  {
    key: 'ref_pricecharting_url',
    label: 'PriceCharting link',
    placeholder: 'https://www.pricecharting.com/game/...',
  },
  {
    key: 'ref_yuyutei_url',
    label: 'Yuyu-tei link',
    placeholder: 'https://yuyu-tei.jp/sell/...',
  },
] as const

export const DISPLAY_LINKS = [
  { key: 'ref_collectr_url', label: 'Collectr' },
  { key: 'ref_ebay_url', label: 'eBay (sold)' },
  { key: 'ref_pricecharting_url', label: 'PriceCharting' },
  { key: 'ref_yuyutei_url', label: 'Yuyu-tei' },
] as const

export const REFERENCE_NOTICE =
  'External market references are seller-provided and may not reflect actual Philippine market prices.'

export function countReferences(references: ReferenceLinks): number {
  return Object.values(references).filter((value) => value.trim() !== '').length
}

/** Returns the references that buyers see: links to web pages, and the note. */
export function shownReferences(listing: StoredReferences) {
  const links = DISPLAY_LINKS.flatMap(({ key, label }) => {
    const url = listing[key]?.trim() ?? ''
    return isHttpUrl(url) ? [{ label, url }] : []
  })
  return { links, note: listing.ref_custom_note?.trim() ?? '' }
}

// Only http and https URLs may become links: a javascript: URL could run code.
function isHttpUrl(text: string): boolean {
  try {
    return /^https?:\/\//i.test(text) && new URL(text).hostname !== ''
  } catch {
    return false
  }
}
