/*
 * Opens one save dialog for whichever visibility was clicked. Private saving is offered to
 * everybody but needs a signed-in user, and the public and featured buttons are drawn only for
 * admins. The chosen visibility doubles as the open state, so that closing the dialog means
 * clearing it.
 */
import { GlobeIcon, SaveIcon, StarIcon } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { toast } from '@/lib/base/toast'
import type { DeckVisibility } from '@/lib/decks/library/deck-file'
import { type LoadedDeck, SaveDeckDialog } from './SaveDeckDialog'

export function SaveDeckButtons(deck: LoadedDeck) {
  const { user, isAdmin } = useAuth()
  // Undefined means that no dialog is open. Clearing it unmounts the dialog and discards its name
  // and checks, whereas `details` lives on in this component.
  const [visibility, setVisibility] = useState<DeckVisibility>()
  // Stored here, so that the dialog suggests the same details when it is next opened.
  const [details, setDetails] = useState({ format: 'OP', notes: '' })

  function start(chosen: DeckVisibility) {
    if (user) setVisibility(chosen)
    else toast.error('Sign in to save decks')
  }

  return (
    <>
      <Button variant="ghost" size="sm" onClick={() => start('private')}>
        <SaveIcon aria-hidden /> Save {deck.label}
      </Button>
      {isAdmin && (
        <>
          <Button size="sm" onClick={() => start('public')}>
            <GlobeIcon aria-hidden /> Save Public
          </Button>
          <Button size="sm" onClick={() => start('featured')}>
            <StarIcon aria-hidden /> Save Featured
          </Button>
        </>
      )}
      {visibility && (
        <SaveDeckDialog
          deck={deck}
          visibility={visibility}
          details={details}
          onDetailsChange={setDetails}
          onClose={() => setVisibility(undefined)}
        />
      )}
    </>
  )
}
