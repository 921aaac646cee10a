/*
 * Holds the column definitions that several audits reuse for example cards, card counts, coverage
 * gain and clause signatures. Each one asks for just the fields it reads, so it fits any row type
 * that has them, and one definition can vary its output between screen, CSV and Markdown.
 */
import { Lines } from '@/components/audits/frame/blocks'
import type { SignatureCount } from '@/lib/audits/effect-coverage/clause-signature'
import { column } from '@/lib/audits/frame/column'

/** A row's first example cards: `inCsv` of them in CSV, `shown` elsewhere. */
export const exampleCards = (shown: number, inCsv = shown) =>
  column.list<{ examples: string[] }>('examples', { shown, inCsv })

export const cardCount = column.count<{ count: number }>('count', { isBold: true })

/**
 * Gains are percentage points, not percentages of a count: 1.5 is shown as "+1.5pp".
 */
export const coverageGain = column.figure<{ coverageGainPct: number }>(
  'coverageGainPct',
  (gain) => `+${gain}pp`,
)

export const signatureWithSample = column.code<SignatureCount>('signature', {
  look: 'cut',
  sub: ({ sample }) => `e.g. "${sample}"`,
  hover: ({ sample }) => sample,
})

/** A row's most frequent signatures. Markdown contains only the first. */
export function topSignatures<Row>(signaturesOf: (row: Row) => SignatureCount[], whenNone?: string) {
  return column.list<Row>(
    (row) => signaturesOf(row).map(({ signature, count }) => `${signature} (${count})`),
    {
      look: 'cut',
      csvSeparator: ' || ',
      // A row without signatures makes first undefined, and the guard returns that instead of
      // reading its fields.
      markdown(row) {
        const [first] = signaturesOf(row)
        return first && `\`${first.signature}\` (${first.count})`
      },
      screen: (row) => (
        <Lines
          whenNone={whenNone}
          items={signaturesOf(row).map(({ signature, count, sample }) => (
            <span key={signature} title={sample} className="flex gap-1 max-sm:py-1">
              <code className="truncate text-xs leading-5">{signature}</code> ({count})
            </span>
          ))}
        />
      ),
    },
  )
}
