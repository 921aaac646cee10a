/*
 * Shows the parsed decks in a table where each name can be edited before the scan. It keeps no
 * state of its own: an edit builds a new array and hands it to `onChange`, and the new name
 * appears once the owner passes that array back as `decks`.
 */
import { ReportCard } from '@/components/audits/frame/ReportCard'
import { table } from '@/components/audits/frame/table'
import { Input } from '@/components/ui/input'
import { column } from '@/lib/audits/frame/column'
import type { BatchDeck } from '@/lib/audits/meta-lab/batch-text'

export function DeckPreview({
  decks,
  onChange,
}: {
  decks: BatchDeck[]
  onChange: (decks: BatchDeck[]) => void
}) {
  // The edited deck is found by object identity, not by name, so two decks with the same name can
  // be renamed separately. `place` counts from zero, hence the `+ 1` in the spoken label.
  const nameField = column.view<BatchDeck>((deck, place) => (
    <Input
      aria-label={`Name of deck ${place + 1}`}
      className="-outline-offset-2 h-11 min-w-20"
      value={deck.name}
      onChange={({ target }) =>
        onChange(decks.map((one) => (one === deck ? { ...deck, name: target.value } : one)))
      }
    />
  ))
  // Copies are repeated codes: a deck listing A, A, B has 3 total cards and 2 unique ones.
  return (
    <ReportCard
      title={`Parsed Deck Preview (${decks.length})`}
      description="Rename decks before scanning if needed."
    >
      {table(
        decks,
        {
          'Deck name': nameField,
          'Total cards': column.count((deck) => deck.cardCodes.length),
          Unique: column.count((deck) => new Set(deck.cardCodes).size),
        },
        { label: 'Parsed decks' },
      )}
    </ReportCard>
  )
}
