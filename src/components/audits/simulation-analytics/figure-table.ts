import { table } from '@/components/audits/frame/table'
import { column } from '@/lib/audits/frame/column'

/** Two columns: a label and its figure in each row. */
export function figureTable(
  [labelTitle, figureTitle]: [string, string],
  figures: Record<string, string | number>,
  options: { title: string } | { label: string },
) {
  const rows = Object.entries(figures).map(([label, figure]) => ({ label, figure }))
  return table(rows, { [labelTitle]: column.prose('label'), [figureTitle]: column.count('figure') }, options)
}
