import { createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { parseInput } from '@/lib/base/parse-input'
import {
  cloneSchema,
  deckIdSchema,
  deckPayloadSchema,
  deckScopeSchema,
  publishSchema,
} from '@/lib/decks/publishing/saved-deck-schema'
import {
  cloneDeck,
  publishSnapshot,
  readDecks,
  removeDeck,
  storeDeck,
} from '@/lib/decks/publishing/saved-decks.server'

export const listSavedDecks = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(deckScopeSchema)
  .handler(({ data, context }) => readDecks(data, context))

/** Saves a deck to the account. The store of the browser's own decks has a `saveDeck`, too. */
export const saveDeck = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(deckPayloadSchema))
  .handler(({ data, context }) => storeDeck(data, context))

export const publishDeck = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(publishSchema))
  .handler(({ data, context }) => publishSnapshot(data, context))

export const unpublishDeck = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(deckIdSchema)
  .handler(({ data, context }) => removeDeck(data.id, context))

export const deleteSavedDeck = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(deckIdSchema)
  .handler(({ data, context }) => removeDeck(data.id, context))

export const cloneSavedDeck = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(cloneSchema))
  .handler(({ data, context }) => cloneDeck(data, context))
