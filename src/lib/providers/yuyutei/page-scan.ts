import type { PageGrammar } from './page-grammar'

// These functions search the HTML of a page. Since it comes from a third party, every search must take linear
// time, even if tags and quotes never close. That is why some searches take two steps instead of one obvious
// pattern.

export type Header = { start: number; section: string; label: string }
export type TileMatch = { start: number; end: number; code: string; name: string }

const IMAGE_LOOK_BACK = 600
const LINK_LOOK_BACK = 1200

const WIDGET_WORDS = 'recommend|ranking|new[-_]?arrival|sidebar|related'
const WIDGET_BOUNDARY_RE = new RegExp(
  `<(?:footer|aside)\\b|id=["']?(?:${WIDGET_WORDS}|side-)|class=["'][^"']*(?:${WIDGET_WORDS})`,
  'i',
)
const PRICE_RE = /(?<![\d,])[\d,]+(?=\s*円)/

/** Finds the headers of known rarities, in page order. */
export function findHeaders(html: string, { headerForms, normalizeSection }: PageGrammar): Header[] {
  const headers: Header[] = []
  for (const { opening, rest } of headerForms) {
    for (const { 1: label = '', index: tagEnd } of html.matchAll(rest)) {
      const afterLastTag = html.lastIndexOf('>', tagEnd - 1) + 1
      const offset = html.slice(afterLastTag, tagEnd).search(opening)
      const section = normalizeSection(label)
      if (offset >= 0 && section) headers.push({ start: afterLastTag + offset, section, label })
    }
  }
  return headers.sort((a, b) => a.start - b.start)
}

/** Returns where the first ranking, sidebar or footer starts, since these repeat tiles of other sets. */
export function findListingEnd(html: string, listingStart: number): number {
  const offset = html.slice(listingStart).search(WIDGET_BOUNDARY_RE)
  return offset < 0 ? html.length : listingStart + offset
}

/** Finds every alt text that consists of code, rarity and name. */
export function findTileMatches(html: string, { leadingCode }: PageGrammar): TileMatch[] {
  const matches: TileMatch[] = []
  for (const { 0: opening, 1: text = '', index: start } of html.matchAll(/alt="(?=([^"]*)")/g)) {
    const [lead, code] = text.match(leadingCode) ?? []
    if (!lead || !code || start < (matches.at(-1)?.end ?? 0)) continue
    const name = nameAfterRarity(text.slice(lead.length))
    if (name) matches.push({ start, end: start + opening.length + text.length + 1, code, name })
  }
  return matches
}

/** Returns the name after the rarity. Neither contains a line feed, so if there is one, it separates them. */
function nameAfterRarity(text: string): string {
  const firstFeed = text.indexOf('\n')
  if (firstFeed < 0) {
    const gap = text.search(/\s/)
    return gap < 0 ? '' : text.slice(gap + 1)
  }
  const lastFeed = text.lastIndexOf('\n')
  return text.slice(firstFeed, lastFeed).trim() ? '' : text.slice(lastFeed + 1)
}

export function findPrice(window: string): number | null {
  const price = Number(window.match(PRICE_RE)?.[0].replaceAll(',', ''))
  return Number.isFinite(price) ? price : null
}

/** Only the first "在庫:" counts, since items without a card code may follow, such as DON!! cards. */
export function findStock(window: string): 'sold_out' | 'in_stock' | null {
  if (/売\s*切|在庫切|売り切れ/.test(window)) return 'sold_out'
  const [note] = window.match(/在庫\s*(?:あり|:\s*×?)/) ?? []
  if (!note) return null
  return note.endsWith('×') ? 'sold_out' : 'in_stock'
}

/** Returns the URL of the image whose tag is still open at this position. */
export function findImageBefore(html: string, position: number): string | undefined {
  const before = html.slice(Math.max(0, position - IMAGE_LOOK_BACK), position)
  const openTag = before.slice(before.lastIndexOf('>') + 1).match(/<img.*/is)?.[0]
  return openTag?.match(/src=["']([^"']+)["']/i)?.[1]
}

/** Returns the URL of the link around this position. */
export function findLinkBefore(html: string, position: number): string | undefined {
  const before = html.slice(Math.max(0, position - LINK_LOOK_BACK), position)
  const sinceLastLink = before.split(/<\/a>/i).at(-1)!
  for (const [tag] of sinceLastLink.matchAll(/<a[^>]*>?/gi)) {
    const address = tag.match(/href=["']([^"']+)["']/i)?.[1]
    if (address && tag.endsWith('>')) return address
  }
}
