import { type Column, ColumnTable } from '@/components/providers/ColumnTable'
import { Code } from '@/components/providers/cells'

type StarterTableProps<Card> = { label: string; cards: Card[]; columns: Column<Card>[] }

/** A table of cards in a box that scrolls. Their code is the first column. */
export function StarterTable<Card extends { code: string }>({
  label,
  cards,
  columns,
}: StarterTableProps<Card>) {
  const code: Column<Card> = { title: 'Code', cell: (card) => <Code>{card.code}</Code> }
  return (
    <ColumnTable
      label={label}
      className="max-h-120"
      columns={[code, ...columns]}
      rows={cards}
      keyOf={(card) => card.code}
    />
  )
}
