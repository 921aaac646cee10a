import { Badge } from '@/components/ui/badge'
import type { SourceTag } from '@/lib/audits/deck-audits/query-sources'
import { type Column, column, type Source } from '@/lib/audits/frame/column'
import { sourceBadge } from './deck-blocks'

/** Column types for the deck audits, in addition to those in `column`. */
export const deckColumn = {
  /** Like `column.code`, but without backticks in Markdown. */
  code: <Row,>(source: Source<Row>, changes?: Partial<Column<Row>>) =>
    column.text(source, { isMonospace: true, ...changes }),

  source: <Row,>(read: (row: Row) => SourceTag, changes?: Partial<Column<Row>>) =>
    column.text(read, { screen: (row) => sourceBadge(read(row)), ...changes }),

  /** A card's type. LEADER is highlighted, since the simulator keeps only one leader card per deck. */
  type: <Row,>(read: (row: Row) => string | null) =>
    column.text(read, {
      screen: (row) => (read(row) === 'LEADER' ? <Badge tone="bad">LEADER</Badge> : read(row)),
    }),

  /** A count that ought to be 0. */
  loss: <Row,>(read: (row: Row) => number) =>
    column.count(read, {
      screen: (row) => (read(row) > 0 ? <b className="text-bad">{read(row)}</b> : read(row)),
    }),

  yesNo: <Row,>(source: Source<Row, boolean | null | undefined>) => column.flag(source, ['yes', 'no']),
}
