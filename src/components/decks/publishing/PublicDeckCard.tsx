/*
 * Shows one community deck as a list item with its leader, colors, card count and age, and three
 * buttons that copy it. Each button goes through clone, which records the button in running, waits
 * for the onClone prop and then frees the buttons again. The copying itself is up to the parent.
 */
import { CopyIcon, HandIcon, StarIcon, SwordsIcon, UserIcon } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { shortAge } from '@/lib/decks/deck-wording'
import { authorLabel, extractColors, uniqueCardCount } from '@/lib/decks/publishing/public-decks'
import { listOf, type SavedDeck } from '@/lib/decks/publishing/saved-deck'
import type { DeckTool } from '@/lib/decks/use-deck-hand-off'

/**
 * The promise has to last as long as the work does, since the buttons are locked for exactly that
 * time. What it resolves to is ignored.
 */
type PublicDeckCardProps = { deck: SavedDeck; onClone: (tool?: DeckTool) => Promise<unknown> }

export function PublicDeckCard({ deck, onClone }: PublicDeckCardProps) {
  // Null means idle. Otherwise it names the button that was clicked: 'clone' for a plain copy, or
  // the tool that opens afterwards.
  const [running, setRunning] = useState<'clone' | DeckTool | null>(null)

  // The button stays busy until the tool has loaded, since another click would save another copy.
  async function clone(tool?: DeckTool) {
    setRunning(tool ?? 'clone')
    await onClone(tool)
    setRunning(null)
  }

  // Only the clicked button turns busy, and the others are disabled. With running at 'hand', Hand
  // gets busy true and disabled false, while Clone and Board get busy false and disabled true. At
  // null, all three can be clicked.
  const stateOf = (button: typeof running) => ({
    busy: running === button,
    disabled: running !== null && running !== button,
  })

  // Counts from the publishing date, or from the last update if published_at is null.
  const age = shortAge(Date.parse(deck.published_at ?? deck.updated_at))
  return (
    <Panel asChild className="flex min-w-0 flex-col gap-2">
      <li>
        <div className="flex items-start justify-between gap-2">
          <div className="min-w-0">
            <h3 className="line-clamp-2">{deck.deck_name}</h3>
            <p className="truncate text-ink-soft text-sm">{deck.leader_name ?? 'No leader'}</p>
          </div>
          {deck.visibility === 'featured' && (
            <Badge tone="gold" className="shrink-0">
              <StarIcon aria-hidden /> Featured
            </Badge>
          )}
        </div>
        <div className="flex flex-wrap gap-1 empty:hidden">
          {extractColors(deck.deck_name, deck.tags).map((color) => (
            <Badge key={color}>{color}</Badge>
          ))}
        </div>
        <p className="mt-auto text-ink-faint text-xs">
          {uniqueCardCount(listOf(deck))} unique cards · {deck.format || 'OP'} · {age} ·{' '}
          <span className="whitespace-nowrap">
            <UserIcon aria-hidden className="inline size-3 align-[-1px]" /> {authorLabel(deck)}
          </span>
        </p>
        <div className="flex gap-2 *:flex-1 *:px-2">
          <Button size="sm" {...stateOf('clone')} busyLabel="Clone" onClick={() => clone()}>
            <CopyIcon aria-hidden /> Clone
          </Button>
          <Button size="sm" {...stateOf('hand')} busyLabel="Hand" onClick={() => clone('hand')}>
            <HandIcon aria-hidden /> Hand
          </Button>
          <Button size="sm" {...stateOf('board')} busyLabel="Board" onClick={() => clone('board')}>
            <SwordsIcon aria-hidden /> Board
          </Button>
        </div>
      </li>
    </Panel>
  )
}
