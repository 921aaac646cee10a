/*
 * Lets the user pick a deck from one of three sources and shows its leader, colors and format. The
 * parent owns the chosen deck, while the source is local and decides which list `useDeckLibrary`
 * loads. A failed load replaces the select with a retry.
 */
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Chip } from '@/components/ui/chip'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { Select } from '@/components/ui/select'
import type { LibraryDeck, LibrarySource } from '@/lib/decks/library/library-deck'
import { useDeckLibrary } from '@/lib/decks/library/use-deck-library'

const SOURCES: [LibrarySource, string][] = [
  ['starter', 'Starter'],
  ['public', 'Public'],
  ['mine', 'My Decks'],
]

/**
 * `value` and `onChange` make this a controlled field: null means that no deck is chosen, and the
 * picker reports null itself when the user clicks a source.
 */
type DeckPickerProps = {
  label: string
  value: LibraryDeck | null
  onChange: (deck: LibraryDeck | null) => void
}

export function DeckPicker({ label, value, onChange }: DeckPickerProps) {
  // Starts at `starter` on each mount, even if the parent still holds a deck from elsewhere. Such
  // a deck goes first in the list: with 3 starter decks loaded, the select then has 4 to choose
  // from.
  const [source, setSource] = useState<LibrarySource>('starter')
  const { decks, loading, error, retry, signedIn } = useDeckLibrary(source)
  // A deck chosen from another source stays chosen when the hub opens again
  const listed = value && !decks.some(({ id }) => id === value.id) ? [value, ...decks] : decks

  // Loading comes first, so an empty list isn't called empty before it has arrived. Under My
  // Decks, a signed-out user is asked to sign in, while a signed-in user without decks reads "No
  // decks available".
  function placeholder() {
    if (loading) return 'Loading decks…'
    if (decks.length > 0) return 'Select a deck'
    return source === 'mine' && !signedIn ? 'Sign in to use your decks' : 'No decks available'
  }

  return (
    <Panel asChild className="flex min-w-0 flex-col gap-2.5">
      <section aria-label={label}>
        <h3>{label}</h3>
        <div className="flex gap-2">
          {SOURCES.map(([tab, text]) => (
            <Chip
              key={tab}
              selected={tab === source}
              onClick={() => {
                setSource(tab)
                // Without this, the deck from the previous source would stay chosen and be put at
                // the top of the new list.
                onChange(null)
              }}
            >
              {text}
            </Chip>
          ))}
        </div>
        {error ? (
          <QueryError compact replacesRouteContent={false} onRetry={retry} />
        ) : (
          <Select
            aria-label={label}
            value={value?.id ?? ''}
            disabled={listed.length === 0}
            onChange={({ target }) => onChange(listed.find(({ id }) => id === target.value) ?? null)}
          >
            <option value="" disabled>
              {placeholder()}
            </option>
            {listed.map(({ id, deck_name, leader_name }) => (
              <option key={id} value={id}>
                {leader_name ? `${deck_name} · ${leader_name}` : deck_name}
              </option>
            ))}
          </Select>
        )}
        <p className="flex min-h-5 flex-wrap gap-1.5">
          {value?.leader_name && <Badge tone="gold">{value.leader_name}</Badge>}
          {value?.colors.map((color) => (
            <Badge key={color}>{color}</Badge>
          ))}
          {value && <Badge>{value.format}</Badge>}
        </p>
      </section>
    </Panel>
  )
}
