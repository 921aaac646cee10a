/*
 * Reads, saves, publishes, deletes and clones the rows of saved decks. Queries run through the
 * caller's own client, except for the last step of publishing, which needs the service role. New
 * rows from saving and cloning go through the same insert, while publishing has its own, because
 * there a duplicate is expected. Database errors are thrown, except in the admin check, where they
 * count as a no.
 */
import type { z } from 'zod'
import type { Caller } from '@/lib/backend/caller'
import type { TablesInsert } from '@/lib/backend/database-types'
import { isDuplicate } from '@/lib/backend/is-duplicate'
import { isSavedAlready } from '@/lib/backend/is-saved-already.server'
import type { BackendClient } from '@/lib/backend/supabase'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { validatePublishablePayload } from './publish-check'
import { SAVED_DECK_COLUMNS, type SavedDeck } from './saved-deck'
import {
  type cloneSchema,
  DECK_TOO_LONG,
  type deckPayloadSchema,
  type deckScopeSchema,
  isShortEnoughToShow,
  type publishSchema,
} from './saved-deck-schema'

const LISTED = 200

export async function readDecks(
  { scope }: z.output<typeof deckScopeSchema>,
  { supabase }: Caller,
): Promise<SavedDeck[]> {
  // Clients can't read user_id, so the caller's own decks come from a view and not from a filter
  // on the owner. The scope all adds no filter on visibility, and public leaves out featured
  // decks.
  const decks =
    scope === 'mine'
      ? supabase.from('my_saved_decks').select(SAVED_DECK_COLUMNS)
      : supabase
          .from('saved_decks')
          .select(SAVED_DECK_COLUMNS)
          .match(scope === 'all' ? {} : { visibility: scope })
  const { data } = await decks.order('updated_at', { ascending: false }).limit(LISTED).throwOnError()
  // A view's columns are all typed as nullable.
  return data as SavedDeck[]
}

/**
 * Saves a deck. Only admins can publish one this way; if a member requests `public`, the deck is saved as
 * private.
 */
export async function storeDeck(input: z.output<typeof deckPayloadSchema>, caller: Caller) {
  const { id, new_id, updated_at, ...deck } = input
  const { supabase } = caller
  // The admin check runs only if the deck is meant to be shown. For a member who requests public,
  // this is false and the save goes on with a private row, whereas featured is refused below.
  const isShown = deck.visibility !== 'private' && (await isAdmin(supabase))
  if (deck.visibility === 'featured' && !isShown)
    throw new Error('Admin role required to publish featured decks')
  // Private decks may be longer, up to the limit in the schema.
  if (isShown && !isShortEnoughToShow(deck.deck_json)) throw new Error(DECK_TOO_LONG)
  // An update rewrites all three columns as well, so making a shown deck private also clears
  // published_at.
  const row = {
    ...deck,
    visibility: isShown ? deck.visibility : 'private',
    source: isShown ? 'admin_seeded' : 'user_published',
    published_at: isShown ? new Date().toISOString() : null,
  }

  if (!id) return insertDeck({ ...row, id: new_id }, caller)
  const { data } = await supabase
    .from('saved_decks')
    .update(row)
    .match(updated_at ? { id, updated_at } : { id })
    .select(SAVED_DECK_COLUMNS)
    .maybeSingle()
    .throwOnError()
  if (data) return data
  const saved = updated_at ? await readDeck(id, caller) : null
  if (!saved) throw new Error('Deck not found')
  if (!isSavedAlready(saved, { ...deck, visibility: row.visibility }))
    throw new Error('This deck has changed since you opened it. Open it again.')
  return saved
}

/**
 * Publishes a member's deck. Members can't make a row public themselves, so this uses the service role and
 * must filter by the owner.
 */
export async function publishSnapshot(input: z.output<typeof publishSchema>, { supabase, userId }: Caller) {
  // Without throwOnError, a refusal would only be returned as an error that nobody reads, and
  // publishing would go on.
  await supabase.rpc('require_not_banned').throwOnError()
  const verdict = validatePublishablePayload(input)
  if (!verdict.ok) throw new Error(verdict.reason)
  const { existing_snapshot_id, is_anonymous, ...content } = input

  // Identifies the row to publish: by its id if it is known or was just inserted, or by its source
  // deck if the insert met an existing copy, since the insert then returns no data.
  let copy: { id: string } | { source_deck_id: string | null }
  if (existing_snapshot_id) copy = { id: existing_snapshot_id }
  else {
    // Inserts as the member, so that their limits apply: the service role has none.
    const { data, error } = await supabase.from('saved_decks').insert(content).select('id').single()
    // A deck has one public copy. It exists already if another tab has published it, or if this request is a
    // retry.
    if (error && !isDuplicate(error)) throw new Error(error.message)
    copy = data ?? { source_deck_id: content.source_deck_id }
  }
  // An existing copy still has its old content, so the content is written here even though a new
  // row already has it. The filter on source leaves out rows that storeDeck saved as admin_seeded,
  // even if they belong to the same user.
  const { data: snapshot } = await supabaseAdmin
    .from('saved_decks')
    .update({ ...content, is_anonymous, visibility: 'public', published_at: new Date().toISOString() })
    .match({ ...copy, user_id: userId, source: 'user_published' })
    .select(SAVED_DECK_COLUMNS)
    .maybeSingle()
    .throwOnError()
  if (!snapshot) throw new Error('The published version is gone, or no longer yours to update.')
  return snapshot
}

export async function removeDeck(id: string, { supabase }: Caller) {
  // Selecting the id makes the delete return the rows it removed. If the deck is already gone, the
  // result is an isRemoved of false, not an error.
  const { data } = await supabase.from('saved_decks').delete().eq('id', id).select('id').throwOnError()
  return { ok: true as const, isRemoved: data.length > 0 }
}

export async function cloneDeck({ id, new_id, new_name }: z.output<typeof cloneSchema>, caller: Caller) {
  const source = await readDeck(id, caller)
  if (!source) throw new Error('Deck not found')
  // The visibility, source and source_deck_id are left behind, so a clone of a public deck doesn't
  // take over its status or its link to a deck in a browser.
  const { leader_code, leader_name, deck_json, format, notes, tags } = source
  const deck_name = new_name ?? `${source.deck_name} (copy)`
  const copy = { id: new_id, deck_name, leader_code, leader_name, deck_json, format, notes, tags }
  return insertDeck(copy, caller)
}

async function insertDeck(deck: TablesInsert<'saved_decks'>, { supabase }: Caller) {
  const { data } = await supabase
    .from('saved_decks')
    .insert(deck)
    .select(SAVED_DECK_COLUMNS)
    .single()
    .throwOnError()
  return data
}

async function readDeck(id: string, { supabase }: Caller) {
  const { data } = await supabase
    .from('saved_decks')
    .select(SAVED_DECK_COLUMNS)
    .eq('id', id)
    .maybeSingle()
    .throwOnError()
  return data
}

async function isAdmin(supabase: BackendClient): Promise<boolean> {
  // A failed call has no data, so it counts as not being an admin.
  return (await supabase.rpc('is_admin')).data === true
}
