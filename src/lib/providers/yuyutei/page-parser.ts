import { djb2, normStr, resolveUrl } from '@/lib/yuyutei-shared'
import type { PageGrammar } from './page-grammar'
import {
  findHeaders,
  findImageBefore,
  findLinkBefore,
  findListingEnd,
  findPrice,
  findStock,
  findTileMatches,
} from './page-scan'

type RawTile = {
  cardCode: string
  raritySection: string
  /** The label of the tile's header, as written. */
  rarityRaw: string
  cardNameJp: string | null
  priceJpy: number | null
  stockText: 'sold_out' | 'in_stock' | null
  imageUrl: string | null
  productUrl: string | null
}

export type YuyuteiTile = RawTile & {
  /** The tile's position among those with the same section and code, starting with 1. */
  variantIndex: number
  tileFingerprint: string
}

export type YuyuteiParseResult = {
  tiles: YuyuteiTile[]
  sectionsDetected: string[]
  /** Number of tiles, including duplicates. */
  rawTileCount: number
  duplicateTilesRemoved: number
  widgetRowsSkipped: number
  /** Number of tiles from other sets, except promotional cards. These tiles are kept. */
  validReprintRows: number
}

/**
 * How many characters after a page's last tile to search for its price. For other tiles, the search ends at
 * the next one.
 */
const LAST_PRICE_WINDOW = 4000

/** Parses a list page. Never throws: a broken page only has fewer tiles. `baseUrl` is the page's own URL. */
export function parseYuyuteiHtml(
  grammar: PageGrammar,
  html: string,
  baseUrl: string,
  setCode?: string,
): YuyuteiParseResult {
  const headers = findHeaders(html, grammar)
  const listingEnd = headers[0] ? findListingEnd(html, headers[0].start) : 0
  const matches = findTileMatches(html, grammar)
  const rawTiles: RawTile[] = []
  let headersPassed = 0

  for (const [index, { start, end, code, name }] of matches.entries()) {
    while ((headers[headersPassed]?.start ?? Infinity) <= start) headersPassed++
    const header = headers[headersPassed - 1]
    if (!header || start >= listingEnd) continue
    const window = html.slice(end, matches[index + 1]?.start ?? end + LAST_PRICE_WINDOW)
    rawTiles.push({
      cardCode: code,
      raritySection: header.section,
      rarityRaw: header.label,
      cardNameJp: name.trim() || null,
      priceJpy: findPrice(window),
      stockText: findStock(window),
      imageUrl: resolveUrl(baseUrl, findImageBefore(html, start)),
      productUrl: resolveUrl(baseUrl, findLinkBefore(html, start)),
    })
  }

  const tiles = numberDistinctTiles(rawTiles)
  return {
    tiles,
    sectionsDetected: [...new Set(rawTiles.map((tile) => tile.raritySection))].sort(),
    rawTileCount: rawTiles.length,
    duplicateTilesRemoved: rawTiles.length - tiles.length,
    widgetRowsSkipped: matches.length - rawTiles.length,
    validReprintRows: setCode ? rawTiles.filter((tile) => isReprint(tile.cardCode, setCode)).length : 0,
  }
}

const isReprint = (code: string, setCode: string) =>
  !code.startsWith('P-') && !code.startsWith(`${setCode.toUpperCase()}-`)

function numberDistinctTiles(rawTiles: readonly RawTile[]): YuyuteiTile[] {
  const tiles = new Map<string, YuyuteiTile>()
  const variantCounts = new Map<string, number>()
  for (const tile of rawTiles) {
    const card = `${tile.raritySection}|${tile.cardCode}`
    const texts = [tile.cardNameJp, tile.imageUrl, tile.productUrl].map(normStr)
    const key = [card, tile.priceJpy ?? '', ...texts].join('|')
    if (tiles.has(key)) continue
    const variantIndex = (variantCounts.get(card) ?? 0) + 1
    variantCounts.set(card, variantIndex)
    tiles.set(key, { ...tile, variantIndex, tileFingerprint: djb2(key) })
  }
  return [...tiles.values()]
}
