/*
 * Turns the results of a connection test and of catalogue, card and price imports into the short
 * texts shown to an admin. Card and price pages share one wording and differ only in their label
 * and counts.
 */
import type { Notice } from '../use-console-action'
import type { ScrydexPingResult } from './client.server'
import type { CardPageResult, PricePageResult } from './page-import.server'

export const reportPing = ({ ok, message }: ScrydexPingResult): Notice[] => [
  ok ? ['success', message || 'Connected'] : ['error', message || 'Failed'],
]

export const describeCatalogue = ({ imported, pages }: { imported: number; pages: number }) =>
  `Imported ${imported} expansions across ${pages} page(s)`

export function reportCardPage(answer: CardPageResult): Notice[] {
  // An aborted page returns here, so that it is reported as an error and without import counts.
  if (answer.aborted) return [['error', answer.warning ?? 'Aborted']]
  const counts = `imported ${answer.imported} (new ${answer.inserted}, skip ${answer.skippedExisting})`
  return [reportPage('Cards', answer, counts)]
}

export const reportPricePage = (answer: PricePageResult): Notice[] => [
  reportPage('Prices', answer, `raw ${answer.rawInserted} · graded ${answer.gradedInserted}`),
]

/**
 * A warning is appended to the usual text and changes only the kind of notice.
 */
function reportPage(...page: Parameters<typeof describePage>): Notice {
  const [, { warning }] = page
  return warning ? ['warning', `${describePage(...page)} · ${warning}`] : ['success', describePage(...page)]
}

function describePage(kind: 'Cards' | 'Prices', answer: CardPageResult | PricePageResult, counts: string) {
  const page = answer.page ?? '?'
  // This status comes before `done`, because such an answer may have its own message, which the
  // `done` text would hide.
  if (answer.status === 'complete') return answer.message ?? `${kind} already complete · last page ${page}`
  if (answer.done) return `${kind} complete · last page ${page}`
  return `${kind} p${page}: ${counts} · next page ${answer.nextPage ?? '?'} [${answer.resumeSource}]`
}
