import { useRouter } from '@tanstack/react-router'
import { toast } from '@/lib/base/toast'
import { saveDeckTo } from './deck-actions'
import { setActiveDeck } from './store/holvane-decks'
import type { WorkingDeck } from './working-deck'

const TOOLS = {
  hand: { to: '/tools/test-hand', synced: 'Deck synced to Hand Simulator.' },
  board: { to: '/tools/op-playtest', synced: 'Deck synced to DOZAD Board.' },
} as const

export type DeckTool = keyof typeof TOOLS

/** Returns functions that open a deck in another tool, which loads it with `consumeActiveDeck`. */
export function useDeckHandOff() {
  const router = useRouter()
  const open = (tool: DeckTool) => router.navigate({ to: TOOLS[tool].to })

  /** Resolves when the tool is open, or the user has navigated elsewhere. */
  function openStored(deckId: string, tool: DeckTool): Promise<void> {
    setActiveDeck(deckId)
    return open(tool)
  }

  function syncStored(deckId: string, tool: DeckTool) {
    toast.success(TOOLS[tool].synced)
    void openStored(deckId, tool)
  }

  return {
    openStored,
    syncStored,
    saveAndOpen(deck: WorkingDeck, tool: DeckTool) {
      if (saveDeckTo(deck)) syncStored(deck.id, tool)
      else void open(tool)
    },
  }
}
