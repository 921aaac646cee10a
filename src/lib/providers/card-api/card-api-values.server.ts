import { isRecord } from '@/lib/base/own-keys'

/** One printing as the card API sends it. Any field may be missing, of another type, or the string "NULL". */
export type CardApiRecord = Record<string, unknown>

export function cardApiBase(): string {
  return (process.env.DOZAD_BASE || 'https://optcgapi.com').replace(/\/+$/, '')
}

/** Returns the first string among the values, trimmed. Empty strings and "NULL" don't count. */
export function pickText(...values: unknown[]): string | null {
  const texts = values.map((value) => (typeof value === 'string' ? value.trim() : ''))
  return texts.find((text) => text !== '' && text.toUpperCase() !== 'NULL') ?? null
}

/** Returns the card's name without its own number, which the API adds to names that several cards share. */
export const pickName = (record: CardApiRecord) =>
  pickText(record.card_name)?.replace(/ (?:\((?:[A-Z]+\d*-)?\d{3}\)|- [A-Z]+\d*-\d+)/, '') ?? null

export function pickImage(record: CardApiRecord): string | null {
  const { card_image, image, imageUrl, cardImage, artwork, images } = record
  const sizes = isRecord(images) ? [images.large, images.small, images.url] : []
  const address = pickText(card_image, image, imageUrl, cardImage, artwork, ...sizes)
  return address && ensureAbsolute(address)
}

export function ensureAbsolute(address: string): string {
  if (address.startsWith('//')) return `https:${address}`
  return address.startsWith('/') ? cardApiBase() + address : address
}
