/*
 * Keeps one deck chosen for each side of a matchup and shows the two pickers for them. The hook
 * works out both decks from the current list at each render, and its result goes to the fields as
 * `picks`, so the hook and the fields must be given the same pool of decks. The note covers the
 * case where that pool is empty.
 */
import { useState } from 'react'
import { Note } from '@/components/audits/frame/blocks'
import { Choice, choicesClass, deckOptions } from '@/components/audits/frame/Choice'
import type { DeckPool } from '@/lib/audits/simulation-analytics/use-deck-pool'
import type { LibraryDeck } from '@/lib/decks/library/library-deck'

const toPicked = ({ id, deck_name, list }: LibraryDeck) => ({ id, name: deck_name, list })

/** Returns the two chosen decks. A choice that is not among `decks` is replaced by one of the first two. */
export function useDeckPicks(decks: LibraryDeck[]) {
  const [ids, setIds] = useState({ player: '', enemy: '' })
  const player = decks.find(({ id }) => id === ids.player) ?? decks[0]
  // With a single deck both sides get that deck, so `matchup` is null only when the list is empty.
  const enemy = decks.find(({ id }) => id === ids.enemy) ?? decks[1] ?? decks[0]
  const shown = { player: player?.id ?? '', enemy: enemy?.id ?? '' }
  // Setting state during render makes React render again at once. It settles because the second
  // pass finds the ids just stored, and an empty list gives '' for both, which equals the initial
  // state.
  if (shown.player !== ids.player || shown.enemy !== ids.enemy) setIds(shown)
  return {
    ids: shown,
    matchup: player && enemy ? { player: toPicked(player), enemy: toPicked(enemy) } : null,
    pick: (side: keyof typeof ids, id: string) => setIds({ ...shown, [side]: id }),
  }
}

export function DeckPickFields({ pool, picks }: { pool: DeckPool; picks: ReturnType<typeof useDeckPicks> }) {
  const field = (side: 'player' | 'enemy', label: string) => (
    <Choice
      label={label}
      value={picks.ids[side]}
      placeholder={pool.isLoading ? 'Loading…' : 'Pick a deck'}
      options={deckOptions(pool.decks)}
      disabled={pool.decks.length === 0}
      onChange={(id) => picks.pick(side, id)}
    />
  )
  return (
    <div className={choicesClass}>
      {field('player', 'Player deck')}
      {field('enemy', 'Enemy deck')}
    </div>
  )
}

export function NoDecksNote({ pool }: { pool: DeckPool }) {
  // While loading or after a failure, an empty list says nothing about the filters, so the note
  // stays away.
  if (pool.decks.length > 0 || pool.isLoading || pool.failed) return null
  return (
    <Note tone="neutral">
      No decks match the current source / filters.
      {pool.source === 'public' && ' Publish a deck from the Deck Library to see it here.'}
      {pool.source === 'mine' && !pool.isSignedIn && ' Sign in to use your saved decks.'}
    </Note>
  )
}
