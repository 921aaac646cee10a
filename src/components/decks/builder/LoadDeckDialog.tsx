/*
 * Offers the saved decks in a dialog and passes the picked one to the caller. The dialog runs
 * without open state of its own in this code: the trigger opens it, and each deck row is itself a
 * close button.
 */
import { FolderOpenIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogClose, DialogContent, DialogTrigger } from '@/components/ui/dialog'
import { EmptyLine } from '@/components/ui/empty-line'
import { timeAgo } from '@/lib/decks/deck-wording'
import { countCards, type WorkingDeck } from '@/lib/decks/working-deck'
import { LeaderThumb } from '../CardThumb'

/**
 * Decks are listed in the order given, without sorting. Because a row is a DialogClose, one click
 * both calls onLoad and closes the dialog; with a plain button it would stay open over the loaded
 * deck.
 */
export function LoadDeckDialog({
  decks,
  onLoad,
}: {
  /**
   * Ids serve as React keys, so they must be unique. A deck without a Leader is allowed and reads
   * "No leader".
   */
  decks: WorkingDeck[]
  onLoad: (deck: WorkingDeck) => void
}) {
  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button size="sm">
          <FolderOpenIcon aria-hidden /> Load
        </Button>
      </DialogTrigger>
      <DialogContent
        title="Load saved deck"
        description="Pick a deck to continue working on. Decks saved here also appear in Hand Simulator and the DOZAD Board."
      >
        <DialogBody className="gap-2">
          {decks.length === 0 && <EmptyLine>No saved decks yet.</EmptyLine>}
          {decks.map((deck) => (
            <DialogClose
              key={deck.id}
              className="flex items-center gap-3 rounded-md bg-ink/6 p-2 text-start hover:bg-ink/12"
              onClick={() => onLoad(deck)}
            >
              <LeaderThumb leader={deck.leader} />
              <span className="min-w-0">
                <span className="block truncate font-semibold">{deck.name}</span>
                <span className="block text-ink-soft text-xs">
                  {deck.leader?.name ?? 'No leader'} · {countCards(deck)} cards · {timeAgo(deck.updatedAt)}
                </span>
              </span>
            </DialogClose>
          ))}
        </DialogBody>
      </DialogContent>
    </Dialog>
  )
}
