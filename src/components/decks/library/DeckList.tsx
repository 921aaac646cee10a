/*
 * Lists decks from several sources with buttons to view, clone or load them as player or enemy.
 * Loading and cloning are left to the parent's handlers, while the deck being viewed is local
 * state that opens a second dialog with the raw list. Loading a deck also closes the list through
 * `onClose`; viewing or cloning doesn't call it. The source of a deck decides its badge and
 * whether it can be cloned.
 */
import { CopyIcon, EyeIcon } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent } from '@/components/ui/dialog'
import { EmptyLine } from '@/components/ui/empty-line'
import { Panel } from '@/components/ui/panel'
import { Spinner } from '@/components/ui/spinner'
import type { LoadableDeck } from '@/lib/decks/library/library-deck'

type DeckHandler = (deck: LoadableDeck) => void

/** A side without a loader has no buttons. */
export type DeckLoaders = { onLoadAsPlayer?: DeckHandler; onLoadAsEnemy?: DeckHandler }

/**
 * `emptyHint` is the text for an empty list, so each caller can word it for its own case.
 */
type DeckListProps = DeckLoaders & {
  decks: LoadableDeck[]
  loading: boolean
  emptyHint: string
  onClone: DeckHandler
  onClose: () => void
}

/**
 * The limit applies before duplicates are removed: the tags a, a, b, c are cut to a, a, b and give
 * two badges.
 */
const SHOWN_TAGS = 3

/**
 * Rows are keyed by source and id together, so equal ids from different sources don't clash. Decks
 * from `starter` and `import` have no clone button.
 */
export function DeckList({
  decks,
  loading,
  emptyHint,
  onLoadAsPlayer,
  onLoadAsEnemy,
  onClone,
  onClose,
}: DeckListProps) {
  // Undefined means that no deck is being viewed. The hook must stay above the early returns,
  // because React needs the same hooks on each render.
  const [viewed, setViewed] = useState<LoadableDeck>()
  // Checked before the empty case, so the hint doesn't appear while decks are still on their way.
  if (loading)
    return (
      <div className="py-8 text-center">
        <Spinner label="Loading decks…" />
      </div>
    )
  if (decks.length === 0) return <EmptyLine>{emptyHint}</EmptyLine>

  // The loader runs first and the list closes right after it, without waiting for anything the
  // loader starts. If the loader throws, the list stays open.
  function load(loader: DeckHandler, deck: LoadableDeck) {
    loader(deck)
    onClose()
  }

  return (
    <>
      <ul className="flex flex-col gap-2">
        {decks.map((deck) => (
          <Panel asChild key={`${deck.source}:${deck.id}`}>
            <li aria-label={deck.deck_name} className="flex flex-wrap items-center gap-2">
              <DeckFacts deck={deck} />
              <div className="flex flex-wrap gap-1.5 *:px-2.5">
                <Button variant="quiet" size="sm" onClick={() => setViewed(deck)}>
                  <EyeIcon aria-hidden /> View
                </Button>
                {deck.source !== 'starter' && deck.source !== 'import' && (
                  <Button variant="quiet" size="sm" onClick={() => onClone(deck)}>
                    <CopyIcon aria-hidden /> Clone
                  </Button>
                )}
                {onLoadAsEnemy && (
                  <Button variant="ghost" size="sm" onClick={() => load(onLoadAsEnemy, deck)}>
                    Enemy
                  </Button>
                )}
                {onLoadAsPlayer && (
                  <Button size="sm" onClick={() => load(onLoadAsPlayer, deck)}>
                    Player
                  </Button>
                )}
              </div>
            </li>
          </Panel>
        ))}
      </ul>
      {viewed && <DeckContents deck={viewed} onClose={() => setViewed(undefined)} />}
    </>
  )
}

/**
 * The Set also keeps the tags usable as React keys. The leader line needs a name: a code alone
 * isn't shown, and a name without a code appears without brackets.
 */
function DeckFacts({ deck }: { deck: LoadableDeck }) {
  return (
    <div className="min-w-0 flex-1 basis-60">
      <p className="flex flex-wrap items-center gap-1.5">
        <b className="wrap-anywhere font-semibold">{deck.deck_name}</b>
        <Badge tone="info">{deck.format}</Badge>
        {deck.source === 'starter' && <Badge tone="gold">Starter</Badge>}
        {deck.source === 'featured' && <Badge tone="gold">Featured</Badge>}
        {[...new Set(deck.tags.slice(0, SHOWN_TAGS))].map((tag) => (
          <Badge key={tag}>{tag}</Badge>
        ))}
      </p>
      {deck.leader_name && (
        <p className="mt-1 truncate text-ink-soft text-sm">
          Leader: {deck.leader_name}
          {deck.leader_code && ` (${deck.leader_code})`}
        </p>
      )}
    </div>
  )
}

/**
 * Mounted just while a deck is being viewed, so it is open from the start and closing it means
 * clearing `viewed`. The body can take the focus, which lets the keyboard scroll a long list.
 */
function DeckContents({ deck, onClose }: { deck: LoadableDeck; onClose: () => void }) {
  // A leader without a code shows a dash in the brackets, and a deck without a leader name gets a
  // general description.
  const description = deck.leader_name
    ? `Leader: ${deck.leader_name} (${deck.leader_code ?? '—'})`
    : 'Deck contents'
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent title={deck.deck_name} description={description}>
        <DialogBody tabIndex={0}>
          <pre className="whitespace-pre-wrap rounded-md bg-surface p-3 font-mono text-sm">{deck.list}</pre>
        </DialogBody>
      </DialogContent>
    </Dialog>
  )
}
