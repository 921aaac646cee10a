/*
 * Lists the cards of the working deck, grouped by kind, with buttons to change the quantity of
 * each. Rows hold no quantity of their own: a button sends an edit to the builder, and the new
 * number returns through the deck. A row can also start a search for its card code, which uses the
 * same search object as the rest of the builder.
 */
import { MinusIcon, PlusIcon, XIcon } from 'lucide-react'
import { EmptyLine } from '@/components/ui/empty-line'
import { IconButton } from '@/components/ui/icon-button'
import { Section } from '@/components/ui/section'
import { toast } from '@/lib/base/toast'
import type { DeckEdit } from '@/lib/decks/builder/edit-deck'
import type { DeckBuilder } from '@/lib/decks/builder/use-deck-builder'
import { type DeckEntry, groupEntries, offColorEntries, totalMain } from '@/lib/decks/deck'
import { Caption } from '../Caption'
import { DeckRow } from '../DeckRow'

/**
 * Passed to groupEntries as the order of the kinds; the group's kind is also its heading and its
 * React key.
 */
const GROUP_ORDER = ['Character', 'Event', 'Stage', 'Unknown', 'Other'] as const

export function DeckEntries({ builder: { deck, edit, search } }: { builder: DeckBuilder }) {
  // Worked out once per render for the whole deck. Rows are matched with includes, which compares
  // object identity, so both helpers must return the very entry objects of deck.entries; a copied
  // entry would lose its off-color mark.
  const offColor = offColorEntries(deck)

  /**
   * Searches for an entry's code. A toast shows the result, since the search's own message may be collapsed
   * or far down the page.
   */
  async function searchCode({ card }: DeckEntry) {
    // Waits for the search to finish, since the message belongs to its result. When there is no
    // info, no toast appears.
    const { info } = await search.runSearch(card.cardCode)
    if (info) toast.message(info)
  }

  return (
    <Section title="Deck list" className="mt-3">
      {deck.entries.length === 0 && (
        <EmptyLine>No cards yet. Add cards from the search results or use Import.</EmptyLine>
      )}
      {groupEntries(deck.entries, GROUP_ORDER).map((group) => (
        <div key={group.kind} className="mt-3">
          <Caption>
            {group.kind} ({totalMain(group)})
          </Caption>
          <ul className="mt-1.5 grid gap-1.5 md:grid-cols-2">
            {group.entries.map((entry) => (
              <DeckRow
                key={entry.card.cardCode}
                entry={entry}
                isOffColor={offColor.includes(entry)}
                onResolve={() => searchCode(entry)}
              >
                <QuantityButtons entry={entry} onEdit={edit} />
              </DeckRow>
            ))}
          </ul>
        </div>
      ))}
    </Section>
  )
}

/**
 * Sends the card with each edit and leaves the outcome to the edit logic. No limit is applied
 * here: pressing minus at quantity 1 sends the same decrease as at 4. The number is a polite live
 * region, so a screen reader announces the change without moving focus.
 */
function QuantityButtons({
  entry: { card, qty },
  onEdit,
}: {
  entry: DeckEntry
  onEdit: (edit: DeckEdit) => void
}) {
  return (
    <div className="-mx-1.5 flex items-center [&_button_svg]:size-4.5">
      <IconButton label={`Remove one ${card.cardCode}`} onClick={() => onEdit({ type: 'decrease', card })}>
        <MinusIcon />
      </IconButton>
      <span aria-live="polite" className="price min-w-3 text-center">
        {qty}
      </span>
      <IconButton label={`Add one ${card.cardCode}`} onClick={() => onEdit({ type: 'increase', card })}>
        <PlusIcon />
      </IconButton>
      <IconButton label={`Remove ${card.cardCode}`} onClick={() => onEdit({ type: 'remove', card })}>
        <XIcon />
      </IconButton>
    </div>
  )
}
