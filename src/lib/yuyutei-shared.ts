// Text functions for the shop's pages. Fingerprints made with them are stored, so their results must never
// change.

/** Returns the absolute URL of a link; `null` if there is none, or if it can't be resolved. */
export function resolveUrl(base: string, link: string | null | undefined): string | null {
  return link ? (URL.parse(link, base)?.href ?? null) : null
}

export const normStr = (text: string | null | undefined) =>
  (text ?? '').trim().toLowerCase().replace(/\s+/g, ' ')

/** Returns the XOR variant of the djb2 hash, computed over UTF-16 code units. */
export function djb2(text: string): string {
  let hash = 5381
  for (let at = 0; at < text.length; at++) hash = Math.imul(hash, 33) ^ text.charCodeAt(at)
  return (hash >>> 0).toString(16)
}

/** Returns the first amount in a text, or `null` if there is none or it is 0. */
export function normalizeJpyPrice(text: string | null | undefined): number | null {
  const amount = Number(text?.match(/[\d,]+/)?.[0].replaceAll(',', ''))
  return Number.isFinite(amount) && amount > 0 ? amount : null
}

const FULL_WIDTH_OFFSET = 65248

/** Converts full-width letters, digits, plus, minus and spaces to half width. Brackets stay as they are. */
export const toHalfWidth = (text: string) =>
  text
    .replace(/[Ａ-Ｚａ-ｚ０-９＋－]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - FULL_WIDTH_OFFSET))
    .replaceAll('\u3000', ' ')
