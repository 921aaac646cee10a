import type { CardMeta } from '@/lib/dozad-keywords'
import { hasText } from '../card-readers'

export function hasDrawOrSearch(meta: CardMeta): boolean {
  return hasText(meta, /\b(?:draw|search your deck|(?:look at|reveal) .{0,30}top|add .{0,30}to your hand)\b/i)
}

/**
 * A broad test for the main phase: any trashing or loss of power counts as removal, but a "return" only if
 * "hand" or "deck" follows closely.
 */
export function isRemovalEvent(meta: CardMeta): boolean {
  return hasText(
    meta,
    /\b(?:k\.?o|trash|banish|return .{0,40}(?:hand|deck))\b|(?:[-−] *|\bminus +)\d{3,5} +power\b/i,
  )
}

export function hasDefensiveText(meta: CardMeta): boolean {
  return hasText(
    meta,
    /\b(?:On Block|When Blocking|cannot be K\.?O\.?'?d|\d{3,5}\s+power\s+(?:to|until)|reduce\s+damage)\b/i,
  )
}

// Effects that make a counter card worth keeping

export const SEARCH_RX = /\b(?:Look at|Reveal|Search|Add up to|Add 1)\b[^.]*\b(?:deck|trash)\b/i
export const DRAW_RX = /\bDraw\b[^.]*\bcards?\b/i
/** Narrower than `isRemovalEvent`: a card that merely trashes something isn't worth taking a hit to keep. */
export const REMOVAL_RX = /\b(?:k\.?o|banish|return\b[^.]*\bhand)\b/i
export const FINISHER_RX = /\b(?:Rush|Double Attack|Banish)\b/i
