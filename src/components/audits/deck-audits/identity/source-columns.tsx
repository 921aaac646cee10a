import { Lines } from '@/components/audits/frame/blocks'
import type { flattenViews } from '@/lib/audits/deck-audits/query-sources'
import type { StarterCodeUsage } from '@/lib/audits/deck-audits/starter-lines'
import { column } from '@/lib/audits/frame/column'
import { distinct } from '@/lib/audits/lists'
import type { CardSource } from '@/lib/decks/lookup/probe-source'

// Columns for the two audits that compare the sources of each card code.

type Row = ReturnType<typeof flattenViews> & { deckUsages: StarterCodeUsage[] }

/** A code's labels, with the decks that use it below them. */
export const labelsColumn = <Code extends Row>(labelsOf: (row: Code) => string[]) =>
  column.view<Code>((row) => <Lines items={labelsOf(row)} />, {
    look: 'name',
    sub: (row) => distinct(row.deckUsages.map((usage) => usage.deckName)).join(', '),
  })

/** The card's name in a source, with its type and the values from `more` below it. */
export const answerColumn = <Code extends Row>(
  source: CardSource,
  more: (row: Code) => unknown[] = () => [],
) =>
  column.view<Code>((row) => row[`${source}Name`] ?? <span className="text-ink-faint">—</span>, {
    look: 'name',
    sub: (row) => [row[`${source}Type`], ...more(row)].filter(Boolean).join(' · '),
  })
