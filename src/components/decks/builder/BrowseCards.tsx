import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Collapsible } from '@/components/ui/collapsible'
import { EmptyLine } from '@/components/ui/empty-line'
import { Notice } from '@/components/ui/notice'
import { SearchInput } from '@/components/ui/search-input'
import type { DeckBuilder } from '@/lib/decks/builder/use-deck-builder'
import { hasCards, isLeader, isOffColor, leaderColorSet } from '@/lib/decks/deck'
import { CardResultRow } from './CardResultRow'
import { LibraryFilters } from './LibraryFilters'

export function BrowseCards({ builder: { deck, edit, search } }: { builder: DeckBuilder }) {
  const [isOpen, setOpen] = useState(!hasCards(deck))
  const leaderColors = leaderColorSet(deck.leader)

  function submit(event: FormEvent) {
    event.preventDefault()
    void search.runSearch(search.text)
  }

  return (
    <Collapsible
      open={isOpen}
      onToggle={(event) => setOpen(event.currentTarget.open)}
      className="mt-5"
      title={
        <>
          <h2>Browse Cards</h2>
          <span className="font-normal text-ink-faint text-sm">
            {isOpen ? 'Search the One Piece database' : `${search.library.length} in library · tap to search`}
          </span>
        </>
      }
    >
      <div className="mt-1 flex flex-col gap-2.5">
        <form className="flex gap-2" onSubmit={submit}>
          <SearchInput
            aria-label="Search cards"
            placeholder="Search by card code (OP05-117) or name…"
            className="min-w-0 flex-1"
            value={search.text}
            onValueChange={search.setText}
          />
          <Button type="submit" busy={search.isSearching} className="px-4">
            Search
          </Button>
        </form>
        <LibraryFilters search={search} />
        <div role="status" className="empty:-mt-2.5">
          {search.info && <Notice>{search.info}</Notice>}
        </div>
        {search.results.length === 0 ? (
          <EmptyLine>
            {search.library.length === 0
              ? 'Search by card code (e.g. OP15-119) to start populating your library.'
              : 'No matches. Adjust filters or search a new card code.'}
          </EmptyLine>
        ) : (
          <ul aria-label="Card results" className="grid gap-1.5 md:grid-cols-2">
            {search.results.map((card) => (
              <CardResultRow
                key={card.cardCode}
                card={card}
                isOffColor={!isLeader(card) && isOffColor(card, leaderColors)}
                onAdd={() => edit({ type: 'add', card })}
                onLeader={() => edit({ type: 'setLeader', card })}
              />
            ))}
          </ul>
        )}
      </div>
    </Collapsible>
  )
}
