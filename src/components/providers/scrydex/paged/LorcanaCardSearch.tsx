/*
 * Shows a search box over imported Lorcana cards and a table of the matches. The typed text is the
 * only state: each edit sets it, the next render builds the query options from it, and Loaded
 * hands the answer to ColumnTable. The cells accept incomplete cards, falling back to a dash, an
 * id or a zero.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { SearchInput } from '@/components/ui/search-input'
import { asRecords, pickText } from '@/lib/providers/lenient-readers'
import { type LorcanaFoundCard, lorcanaCardSearchQuery } from '@/lib/providers/scrydex/paged-queries'
import { type Column, ColumnTable } from '../../ColumnTable'
import { ConsoleCard } from '../../ConsoleCard'
import { NameWithId, Thumbnail } from '../../cells'
import { Loaded } from '../../Loaded'

const COLUMNS: Column<LorcanaFoundCard>[] = [
  {
    title: 'Image',
    // The first image record supplies the thumbnail, small before large. An empty list leaves
    // image undefined, hence the optional chaining.
    cell(card) {
      const [image] = asRecords(card.images)
      const src = pickText(image?.small, image?.large)
      return src ? <Thumbnail src={src} alt={card.name ?? ''} /> : '—'
    },
  },
  {
    title: 'Card',
    kind: 'prose',
    // Empty parts are dropped before joining, so a card without a version shows its bare name with
    // no trailing dot.
    cell: (card) => (
      <NameWithId name={[card.name, card.version].filter(Boolean).join(' · ')} id={card.scrydex_id} />
    ),
  },
  { title: 'Set', kind: 'prose', cell: (card) => card.expansion_name ?? card.expansion_id },
  { title: '#', cell: (card) => card.number ?? '—' },
  { title: 'Rarity', cell: (card) => card.rarity ?? '—' },
  {
    title: 'Variants',
    kind: 'figure',
    // Anything but an array counts as 0 variants.
    cell: ({ variants }) => (Array.isArray(variants) ? variants.length : 0),
  },
]

export function LorcanaCardSearch() {
  const [text, setText] = useState('')
  const query = useQuery(lorcanaCardSearchQuery(text))
  return (
    <ConsoleCard title="Imported cards">
      <SearchInput
        aria-label="Search imported cards"
        placeholder="Search by name, scrydex id, or number…"
        value={text}
        onValueChange={setText}
      />
      <Loaded query={query}>
        {(cards) => (
          <ColumnTable label="Cards" columns={COLUMNS} rows={cards} keyOf={(card) => card.scrydex_id} />
        )}
      </Loaded>
    </ConsoleCard>
  )
}
