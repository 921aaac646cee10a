/*
 * Lists the imported cards, filtered by expansion, and makes their ids easy to reuse. The filter
 * text goes straight into the query, whose rows fill a table or phone cards. An id leaves this tab
 * in two ways: through the clipboard, or through the callback to the parent, which decides what
 * happens with it.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { copyText } from '@/lib/base/copy-text'
import { asRecords, pickText } from '@/lib/providers/lenient-readers'
import { cardsQuery, type ImportedCard } from '@/lib/providers/scrydex/pokemon/pokemon-queries'
import { type Column, ColumnTable, RowFacts } from '../../ColumnTable'
import { ConsoleCard } from '../../ConsoleCard'
import { Code, NameWithId, Thumbnail } from '../../cells'
import { Loaded } from '../../Loaded'

/**
 * Kept apart from the facts because the phone card doesn't repeat these columns: it shows the
 * name, id and image in a header of its own.
 */
const NAMES: Column<ImportedCard>[] = [
  {
    title: 'Image',
    hidesTitle: true,
    cell: (card) => <CardImage card={card} />,
  },
  { title: 'scrydex_id', cell: (card) => <Code>{card.scrydex_id}</Code> },
  { title: 'Name', kind: 'prose', cell: (card) => card.name },
]

/**
 * Shared by the table and the phone card, so a column added here appears in both.
 */
const FACTS: Column<ImportedCard>[] = [
  { title: '#', cell: (card) => card.number },
  { title: 'Rarity', kind: 'prose', cell: (card) => card.rarity },
  {
    title: 'Expansion',
    kind: 'prose',
    // The id comes first, and the name follows in a fainter colour after a dot if there is one.
    // Without a name, the dot is left out too.
    cell: (card) => (
      <>
        {card.expansion_id}
        {card.expansion_name && <span className="text-ink-faint"> · {card.expansion_name}</span>}
      </>
    ),
  },
  { title: 'Lang', cell: (card) => card.language_code },
]

export function ImportedCardsTab({ onUseInHistory }: { onUseInHistory: (scrydexId: string) => void }) {
  const [filter, setFilter] = useState('')
  // The query depends on the text as typed, so a change to the field asks for other cards without
  // a click. The Refresh button repeats the query for the current text.
  const query = useQuery(cardsQuery(filter))
  // Built inside the component because its cell needs the callback from the props. The phone card
  // calls the same cell function, so both layouts offer the same two buttons.
  const actions: Column<ImportedCard> = {
    title: 'Actions',
    kind: 'controls',
    cell: ({ scrydex_id }) => (
      <div className="flex gap-2 *:px-2.5">
        <Button size="sm" onClick={() => copyId(scrydex_id)}>
          Copy ID
        </Button>
        <Button size="sm" onClick={() => onUseInHistory(scrydex_id)}>
          Use in History
        </Button>
      </div>
    ),
  }
  return (
    <ConsoleCard
      title="Imported Scrydex Cards"
      note={
        <>
          Copy a <Code>scrydex_id</Code> for Sync Price History or Single Card sync.
        </>
      }
    >
      <div className="grid gap-2 sm:flex">
        <Input
          aria-label="Filter by expansion"
          placeholder="Filter expansion_id (e.g. base1)"
          value={filter}
          onChange={({ target }) => setFilter(target.value)}
        />
        <Button busy={query.isRefetching} onClick={() => query.refetch()}>
          Refresh
        </Button>
      </div>
      <Loaded query={query}>
        {(cards) => (
          <ColumnTable
            label="Cards"
            columns={[...NAMES, ...FACTS, actions]}
            rows={cards}
            keyOf={(card) => card.scrydex_id}
            renderCard={(card) => (
              <>
                <div className="flex justify-between gap-3">
                  <NameWithId name={card.name} id={card.scrydex_id} />
                  <CardImage card={card} />
                </div>
                <RowFacts columns={FACTS} row={card} />
                {actions.cell(card)}
              </>
            )}
            empty={
              <>
                No imported cards yet. Run <strong>Sync Cards</strong> on an expansion.
              </>
            }
          />
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * Uses the first image record and prefers its small version: with both given, small is shown, and
 * medium steps in when small is missing. A card without images leaves the record undefined, which
 * the optional access tolerates, and no thumbnail is drawn. An unnamed card gets an empty alt
 * text, because alt needs a string.
 */
function CardImage({ card }: { card: ImportedCard }) {
  const [image] = asRecords(card.images)
  const src = pickText(image?.small, image?.medium)
  return src && <Thumbnail src={src} alt={card.name ?? ''} />
}

/**
 * Puts the id into both messages, so the admin can tell which card was copied or, if the copy is
 * refused, which id to select by hand.
 */
async function copyId(scrydexId: string) {
  await copyText(scrydexId, { copied: `Copied ${scrydexId}`, refused: `Could not copy ${scrydexId}` })
}
