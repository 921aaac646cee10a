/*
 * Turns pasted text into a deck and hands it to the player or the enemy handler. The text and name
 * are controlled by the parent, so nothing typed is kept here. A button is shown only if its
 * handler was supplied, and both go through `load`, which checks, reads, delivers and closes in
 * that order.
 */
import { Button } from '@/components/ui/button'
import { Input } from '@/components/ui/input'
import { Textarea } from '@/components/ui/textarea'
import { toast } from '@/lib/base/toast'
import { readPastedDeck } from '@/lib/decks/library/deck-file'
import type { LoadableDeck } from '@/lib/decks/library/library-deck'
import type { DeckLoaders } from './DeckList'

type Pasted = { name: string; text: string }

type PasteDeckProps = DeckLoaders & {
  /**
   * Each edit reports the whole object with the other field copied over, since the parent replaces
   * its value with what it receives.
   */
  pasted: Pasted
  onChange: (pasted: Pasted) => void
  onClose: () => void
}

export function PasteDeck({ pasted, onChange, onClose, onLoadAsPlayer, onLoadAsEnemy }: PasteDeckProps) {
  function load(loader: (deck: LoadableDeck) => void) {
    // Text made up of whitespace alone counts as empty. The dialog then stays open, and no handler
    // is called.
    if (!pasted.text.trim()) {
      toast.error('Paste a decklist or a Holvane deck JSON export.')
      return
    }
    // Closing comes last: if reading the text or the handler throws, `onClose` isn't reached and
    // the pasted text is still there to correct.
    loader(readPastedDeck(pasted.text, pasted.name, Date.now()))
    onClose()
  }

  return (
    <div className="flex flex-col gap-3">
      <Input
        aria-label="Deck name"
        placeholder="Deck name (optional, used for raw decklists)"
        value={pasted.name}
        onChange={(event) => onChange({ ...pasted, name: event.target.value })}
      />
      <Textarea
        aria-label="Deck list"
        rows={10}
        spellCheck={false}
        className="font-mono"
        placeholder="Paste a decklist (one card per line: '4 OP01-001 Roronoa Zoro') or a Holvane deck JSON export."
        value={pasted.text}
        onChange={(event) => onChange({ ...pasted, text: event.target.value })}
      />
      <div className="sticky bottom-0 flex gap-2.5 bg-raised shadow-[0_1.5rem_0_0.25rem_var(--color-raised)] *:flex-1 *:px-2">
        {onLoadAsEnemy && (
          <Button variant="ghost" onClick={() => load(onLoadAsEnemy)}>
            Load as Enemy
          </Button>
        )}
        {onLoadAsPlayer && (
          <Button variant="main" onClick={() => load(onLoadAsPlayer)}>
            Load as Player
          </Button>
        )}
      </div>
    </div>
  )
}
