/*
 * Builds the plain-text summary of a trade and shares it. Both sides are totalled and compared by
 * the valuation functions, then written out item by item, followed by the verdict, the coverage
 * and the confidence. Cash, the balance gap and the notes get a line only if there is something to
 * show.
 */
import { copyText } from '@/lib/base/copy-text'
import { formatDateTime } from '@/lib/base/format-date'
import { pluralize } from '@/lib/base/pluralize'
import { describeItem, type TradeItem, type TradeSide } from './trade-item'
import { coverage, fmtPhp, gapText, itemEstimate, outlook, rangeText, sideTotal } from './valuation'

export function buildSummary(your: TradeSide, their: TradeSide, notes: string, now: Date): string {
  const priced = coverage(your, their)
  const verdict = outlook(sideTotal(your), sideTotal(their), priced)
  // A zero count becomes `false` and is filtered out below, so two references and one manual price
  // read "2/3 auto-priced, 1 manual".
  const counts = [
    `${priced.ref}/${priced.total} auto-priced`,
    priced.man > 0 && `${priced.man} manual`,
    priced.none > 0 && `${priced.none} unpriced`,
  ]
  return [
    '✦ Holvane Smart Trade Check ✦',
    '',
    ...sideLines(your),
    ...sideLines(their),
    `Verdict: ${verdict.verdict}`,
    ...(verdict.suggestedFrom ? [`${gapText(verdict)} may balance the trade.`] : []),
    `Coverage: ${counts.filter(Boolean).join(', ')}`,
    `Confidence: ${verdict.confidence} — ${verdict.confidenceReason}`,
    ...(notes.trim() ? ['', `Notes: ${notes.trim()}`] : []),
    '',
    `— Powered by Holvane · ${formatDateTime(now)}`,
    'Reference only. Final trade decisions depend on condition, liquidity, demand, and buyer/seller agreement.',
  ].join('\n')
}

function sideLines(side: TradeSide): string[] {
  const { cash, low, high } = sideTotal(side)
  return [
    `${side.label} (${pluralize(side.items.length, 'item')}):`,
    ...side.items.flatMap(itemLines),
    ...(cash > 0 ? [`  + Cash: ${fmtPhp(cash)}`] : []),
    `  ${'─'.repeat(15)}`,
    `  Side total: ${rangeText(low, high)}`,
    '',
  ]
}

function itemLines(item: TradeItem, index: number): string[] {
  const { low, high, source } = itemEstimate(item)
  // Uses `||` rather than `??`, so that an empty name also falls through to the next choice.
  const name = item.card?.name || item.manualName || 'Unnamed item'
  // Follows the source that the estimate really used, so a reference that was overridden by hand
  // isn't named as the origin.
  const origin = { reference: item.ref?.referenceSourceLabel, manual: 'Manual estimate', none: null }[source]
  const line = `  ${index + 1}. ${name} (${describeItem(item).join(' / ')}) — ${rangeText(low, high)}`
  return origin ? [line, `     ↳ ${origin}`] : [line]
}

/** Opens the share sheet. If there is none, or it is dismissed, copies the text to the clipboard. */
export async function shareSummary(text: string): Promise<void> {
  // Where `navigator.share` doesn't exist, calling it throws inside the `try`, so no separate
  // check is needed.
  try {
    await navigator.share({ title: 'Holvane Trade Check', text })
  } catch {
    await copyText(text, { copied: 'Trade summary copied', refused: 'Could not share or copy' })
  }
}
