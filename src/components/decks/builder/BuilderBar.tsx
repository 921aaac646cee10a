import { BottomBar } from '@/components/ui/bottom-bar'
import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import type { DeckBuilder } from '@/lib/decks/builder/use-deck-builder'
import { MAX_MAIN_DECK } from '@/lib/decks/deck'

export function BuilderBar({ builder: { deck, stats, openView, saveDeck } }: { builder: DeckBuilder }) {
  return (
    <div className="md:hidden">
      <BottomBar>
        <p className="self-center pl-0!">
          <span className={cn('price block text-lg', stats.total === MAX_MAIN_DECK && 'text-good')}>
            {stats.total}/{MAX_MAIN_DECK}
          </span>
          <span className="block text-ink-soft text-xs">{deck.leader ? 'Leader set' : 'No leader'}</span>
        </p>
        <div className="flex gap-2.5 px-0! *:flex-1">
          <Button onClick={() => openView('library')}>Decks</Button>
          <Button variant="main" onClick={saveDeck}>
            Save
          </Button>
        </div>
      </BottomBar>
    </div>
  )
}
