/*
 * Shows a deck's name, leader, colours, card count, dates and legality in one panel. The deck and
 * its legality are calculated by the parent, and the only change that can start here is a rename.
 * `DeckName` switches between a heading and a form, and sends the typed name upwards without
 * checking it. The new name appears once the parent passes it back down.
 */
import { CheckIcon, CrownIcon, PencilIcon, XIcon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { IconButton } from '@/components/ui/icon-button'
import { Input } from '@/components/ui/input'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import { formatShortDate } from '@/lib/base/format-date'
import { cardColors, MAX_MAIN_DECK, totalMain } from '@/lib/decks/deck'
import { timeAgo } from '@/lib/decks/deck-wording'
import type { Legality } from '@/lib/decks/profile/legality'
import type { WorkingDeck } from '@/lib/decks/working-deck'
import { ColorChips } from '../ColorChips'
import { IssueList } from '../IssueList'

type DeckOverviewProps = { deck: WorkingDeck; legality: Legality; onRename: (name: string) => void }

export function DeckOverview({ deck, legality, onRename }: DeckOverviewProps) {
  // The leader may be missing. Without one, the frame is dashed and holds a crown; a leader that
  // has no image gets the same crown in a filled frame, so the two cases can be told apart.
  const { leader } = deck
  const colors = cardColors(leader)
  return (
    <Panel>
      <DeckName name={deck.name} onRename={onRename} />
      <div className="mt-2 flex items-start gap-3.5">
        <div
          className={cn(
            'grid aspect-5/7 w-24 shrink-0 place-items-center overflow-hidden rounded-sm',
            leader ? 'bg-raised' : 'border border-line border-dashed',
          )}
        >
          {leader?.image ? (
            <img src={leader.image} alt={leader.name} className="size-full object-cover" />
          ) : (
            <CrownIcon aria-hidden className="size-7 text-ink-faint" />
          )}
        </div>
        <div className="flex min-w-0 flex-col items-start gap-2">
          <p className="font-semibold">{leader?.name ?? 'No Leader selected'}</p>
          {colors.length > 0 ? (
            <ColorChips colors={colors} />
          ) : (
            <p className="text-ink-faint text-xs">No colors yet</p>
          )}
          <p className="flex flex-wrap gap-x-3 text-ink-soft text-xs">
            <span>
              {totalMain(deck)} / {MAX_MAIN_DECK} cards
            </span>
            <span>Updated {timeAgo(deck.updatedAt)}</span>
            <span>Created {formatShortDate(deck.createdAt)}</span>
          </p>
          <Badge tone={legality.legal ? 'good' : 'warn'} className="text-xs">
            {legality.legal ? 'Legal build' : 'Needs attention'}
          </Badge>
        </div>
      </div>
      <IssueList issues={legality.issues} />
    </Panel>
  )
}

/**
 * Holds the unsaved text apart from `name`, so cancelling only has to drop it. Starting a rename
 * copies the current name in, and any earlier abandoned text is lost.
 */
function DeckName({ name, onRename }: { name: string; onRename: (name: string) => void }) {
  /** Null unless the deck is being renamed. */
  const [typed, setTyped] = useState<string | null>(null)

  // Leaves edit mode whether or not the parent manages to save. If it doesn't, `name` hasn't
  // changed and the old heading returns. The text goes out untrimmed and possibly empty, so
  // `onRename` has to deal with blank names. The fallback is there for the type, as the form is
  // shown only while `typed` isn't null.
  function submit(event: FormEvent) {
    event.preventDefault()
    onRename(typed ?? '')
    setTyped(null)
  }

  // Compared with null and not tested for being falsy, since an empty string is a valid state
  // while editing. Otherwise, deleting the last character would close the form.
  if (typed === null) {
    return (
      <div className="flex min-h-12 items-center justify-between gap-2">
        <h1 className="min-w-0">{name}</h1>
        <IconButton label="Rename deck" onClick={() => setTyped(name)}>
          <PencilIcon />
        </IconButton>
      </div>
    )
  }
  // Enter and the check button both submit the form, while Escape and the cross set `typed` back
  // to null without calling `onRename`.
  return (
    <form className="flex items-center gap-1" onSubmit={submit}>
      <Input
        autoFocus
        aria-label="Deck name"
        value={typed}
        onChange={(event) => setTyped(event.target.value)}
        onKeyDown={(event) => event.key === 'Escape' && setTyped(null)}
      />
      <IconButton type="submit" label="Save name">
        <CheckIcon />
      </IconButton>
      <IconButton label="Cancel renaming" onClick={() => setTyped(null)}>
        <XIcon />
      </IconButton>
    </form>
  )
}
