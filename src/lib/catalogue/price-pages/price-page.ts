import type { CardHubIdentity } from '@/lib/catalogue/card-database/card-identity'
import { formatJpy } from '@/lib/catalogue/cards/external-price'
import type { PriceIntelligence, PriceVariant } from './price-intelligence.server'

/** Returns the print that the path of a price page identifies; null if the path isn't valid. */
export function readPriceVariant(path: Record<keyof PriceVariant, string>): PriceVariant | null {
  const variantIndex = Number.parseInt(path.variantIndex, 10)
  const [cardCode, raritySection] = [path.cardCode, path.raritySection].map(decodeSegment)
  const isValid = cardCode && raritySection && variantIndex >= 1 && variantIndex <= 50
  return isValid ? { cardCode, raritySection, variantIndex } : null
}

function decodeSegment(segment: string): string {
  try {
    return decodeURIComponent(segment).toUpperCase()
  } catch {
    return ''
  }
}

const JAPANESE_SETS = '/one-piece-db?lang=JP&tab=sets'

export function backLink({ from, setCode, setName }: { from?: string; setCode?: string; setName?: string }) {
  const toSet = `Back to ${setName ?? setCode ?? 'Set'}`
  if (from?.startsWith('/')) {
    const toList = from.startsWith('/one-piece-db/sets/') ? toSet : 'Back'
    return {
      from,
      fallback: JAPANESE_SETS,
      label: from.startsWith('/price-check') ? 'Back to Price Check' : toList,
    }
  }
  if (setCode) return { fallback: `/one-piece-db/sets/${encodeURIComponent(setCode)}`, label: toSet }
  return { fallback: JAPANESE_SETS, label: 'Back to One Piece Sets' }
}

/**
 * Returns the card's code, with a suffix for special prints. Without it, the sell wizard would price a
 * parallel as the plain card.
 */
export function codeOfPrint({ cardCode, raritySection, variantIndex }: PriceVariant): string {
  const isSpecial = variantIndex > 1 || /^P-/i.test(raritySection)
  return isSpecial ? `${cardCode}_${raritySection}_${variantIndex}` : cardCode
}

export function identifyPrint(
  print: Pick<PriceIntelligence, 'card' | 'tile' | 'raritySection' | 'variantIndex' | 'currentJpy'>,
): CardHubIdentity {
  const { card, tile, raritySection, variantIndex, currentJpy } = print
  return {
    game: 'one_piece',
    language: 'japanese',
    code: codeOfPrint({ cardCode: card.code, raritySection, variantIndex }),
    name: card.name,
    rarity: raritySection,
    setCode: card.code.includes('-') ? card.code.split('-')[0] : null,
    cardNumber: card.code,
    imageUrl: tile?.image_url || card.image_url,
    variantKey: `${raritySection}|${variantIndex}`,
    opPortfolio: { cardCode: card.code, raritySection, variantIndex, currentJpy },
  }
}

export function fmtPct(change: number | null) {
  if (change === null) return { text: '—', tone: null }
  const direction = change > 0 ? ('up' as const) : ('down' as const)
  return {
    text: `${change >= 0 ? '+' : ''}${change.toFixed(1)}%`,
    tone: Math.abs(change) < 0.5 ? ('flat' as const) : direction,
  }
}

/**
 * Returns a function that formats the labels of the price axis. It shortens them to thousands only if the
 * prices are far apart, since they would otherwise repeat.
 */
export function yenAxis(prices: readonly number[]): (price: number) => string {
  const isWide = Math.max(...prices) - Math.min(...prices) >= 10_000
  return (price) => (isWide ? `¥${Math.round(price / 1000)}k` : formatJpy(price)!)
}
