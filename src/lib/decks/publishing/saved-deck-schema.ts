/*
 * Defines the input for saving, publishing, listing and cloning decks, with defaults for fields
 * that are left out. Saving and publishing extend the same base fields, but a published deck must
 * also meet the smaller of the two byte limits.
 */
import { z } from 'zod'
import { MAX_DECK_NAME, MAX_DECK_NOTES, MAX_DECK_TAGS } from './saved-deck'

const MAX_DECK_BYTES = 30_000
/** Many pages read hundreds of these at once. */
const MAX_SHOWN_DECK_BYTES = 7500

/**
 * Measures the deck as UTF-8 JSON, not in characters: é takes two bytes, and so does a line break,
 * because it is escaped. A deck of exactly the limit passes.
 */
const isWithin = (bytes: number) => (deck: object) => new Blob([JSON.stringify(deck)]).size <= bytes
export const isShortEnoughToShow = isWithin(MAX_SHOWN_DECK_BYTES)
export const DECK_TOO_LONG = 'This deck list is too long.'

const deckName = z
  .string()
  .trim()
  .min(1, 'Give the deck a name first.')
  .max(MAX_DECK_NAME, `A deck name can have at most ${MAX_DECK_NAME} characters.`)

const deckFields = z.object({
  deck_name: deckName,
  leader_code: z.string().trim().max(40).nullable().default(null),
  leader_name: z.string().trim().max(200).nullable().default(null),
  deck_json: z.record(z.string(), z.json()).refine(isWithin(MAX_DECK_BYTES), DECK_TOO_LONG),
  format: z.string().trim().max(20).default('OP'),
  notes: z.string().max(MAX_DECK_NOTES).nullable().default(null),
  tags: z.array(z.string().max(40, 'A tag can have at most 40 characters.')).max(MAX_DECK_TAGS).default([]),
})

/** The id that a new deck gets, so that a request that is sent again stores no second one. */
const newId = z.guid().optional()

export const deckPayloadSchema = deckFields.extend({
  id: z.guid().optional(),
  new_id: newId,
  visibility: z.enum(['private', 'public', 'featured']).default('private'),
})

/**
 * There is no visibility here, and z.object drops unknown keys, so a request can't choose one;
 * publishSnapshot sets it.
 */
export const publishSchema = deckFields.extend({
  deck_json: deckFields.shape.deck_json.refine(isShortEnoughToShow, DECK_TOO_LONG),
  source_deck_id: z.string().max(120).nullable().default(null),
  existing_snapshot_id: z.guid().nullable().default(null),
  is_anonymous: z.boolean().default(false),
})

/**
 * prefault parses the empty object, so a call without input still gets the scope mine.
 */
export const deckScopeSchema = z
  .object({ scope: z.enum(['mine', 'public', 'featured', 'all']).default('mine') })
  .prefault({})

export const deckIdSchema = z.object({ id: z.guid() })

export const cloneSchema = deckIdSchema.extend({ new_id: newId, new_name: deckName.optional() })
