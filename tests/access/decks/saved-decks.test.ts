/*
 * Checks who can read, change, publish and feature a row of saved_decks, against one real
 * marketplace that all tests here share. Deck payloads go through a schema and then a server
 * function that acts for a given caller, while direct table queries skip both and show what the
 * database itself refuses. Decks of earlier tests can still be there, so the assertions pick rows
 * by id or source_deck_id, or read as a user who has no other decks.
 */
import { randomUUID } from 'node:crypto'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { buildSharedList } from '@/lib/decks/deck-list-text'
import { deckPayloadSchema, publishSchema } from '@/lib/decks/publishing/saved-deck-schema'
import {
  cloneDeck,
  publishSnapshot,
  readDecks,
  removeDeck,
  storeDeck,
} from '@/lib/decks/publishing/saved-decks.server'
import { playsets, ZORO } from '@/lib/decks/test-data/cards'
import { type Marketplace, openMarketplace } from '../../marketplace.ts'

let market: Marketplace
// The URL and key exist only once the marketplace is open, so they enter the environment here,
// before a test calls a server function.
beforeAll(async () => {
  market = await openMarketplace()
  process.env.SUPABASE_URL = market.url
  process.env.SUPABASE_SERVICE_ROLE_KEY = market.serviceRoleKey
})
afterAll(() => market.stop())

const DECK = {
  deck_name: 'Zoro',
  leader_code: 'OP01-001',
  deck_json: { list: buildSharedList({ leader: ZORO, entries: playsets(50) }) },
}

/**
 * Holds just the two fields set here; the cast borrows the context type from readDecks. The id and
 * the client must belong to the same user.
 */
const caller = (userId: string) =>
  ({ userId, supabase: market.clientFor(userId) }) as Parameters<typeof readDecks>[1]
const decksOf = (userId: string | null) => market.clientFor(userId).from('saved_decks')
/**
 * Later fields win over DECK. The schema parses before the server function is called, so a refused
 * payload throws at once instead of returning a rejected promise.
 */
const publish = (userId: string, fields = {}) =>
  publishSnapshot(publishSchema.parse({ ...DECK, ...fields }), caller(userId))
const save = (userId: string, fields = {}) =>
  storeDeck(deckPayloadSchema.parse({ ...DECK, ...fields }), caller(userId))

test('no call tells who owns a published deck', async () => {
  const { id } = await publish(market.seller, { is_anonymous: true })
  for (const reader of [null, market.other]) {
    expect((await decksOf(reader).select('id').eq('id', id)).data).toEqual([{ id }])
    // Filtering or sorting by user_id would give the owner away as surely as selecting it, so each
    // must fail with 42501, insufficient privilege. The star fails too, because it includes that
    // column.
    const probes = [
      decksOf(reader).select('*'),
      decksOf(reader).select('user_id'),
      decksOf(reader).select('id').eq('user_id', market.seller),
      decksOf(reader).select('id').order('user_id'),
    ]
    for (const probe of probes) expect((await probe).error?.code).toBe('42501')
  }
  expect(await readDecks({ scope: 'mine' }, caller(market.other))).toEqual([])
})

test('another member clones a public deck, but neither changes nor withdraws it', async () => {
  // The clone's name grows to 127 characters, 120 plus the 7 of " (copy)", and must be neither cut
  // nor refused.
  const { id } = await publish(market.seller, { deck_name: 'z'.repeat(120) })
  const stranger = caller(market.buyer)
  // An update of somebody else's row is no error: it matches no row and returns an empty list.
  expect((await decksOf(market.buyer).update({ deck_name: 'Mine' }).eq('id', id).select('id')).data).toEqual(
    [],
  )
  await expect(publish(market.buyer, { existing_snapshot_id: id })).rejects.toThrow('no longer yours')
  expect(await removeDeck(id, stranger)).toMatchObject({ isRemoved: false })

  const clone = await cloneDeck({ id }, stranger)
  expect(clone).toMatchObject({ deck_name: `${'z'.repeat(120)} (copy)`, visibility: 'private' })
  // The clone is private to the buyer, so even the owner of the original can't find it.
  await expect(cloneDeck({ id: clone.id }, caller(market.seller))).rejects.toThrow('Deck not found')

  await removeDeck(id, caller(market.seller))
  expect((await decksOf(null).select('id').in('id', [id, clone.id])).data).toEqual([])
})

test('a deck that is saved or cloned again after a lost response is stored once, unchanged', async () => {
  // A new user has no decks yet, so the final list holds just what this test stored.
  const { id } = await market.createUser()
  const [new_id, cloneId] = [randomUUID(), randomUUID()]
  await save(id, { new_id })
  // The caller picks the id, so a repeated save collides with the primary key. The different name
  // shows that the first version stays as it was.
  await expect(save(id, { new_id, deck_name: 'Zoro 2' })).rejects.toThrow('"saved_decks_pkey"')
  const clone = () => cloneDeck({ id: new_id, new_id: cloneId }, caller(id))
  await clone()
  await expect(clone()).rejects.toThrow('"saved_decks_pkey"')
  const decks = await readDecks({ scope: 'mine' }, caller(id))
  expect(decks.map(({ deck_name }) => deck_name).sort()).toEqual(['Zoro', 'Zoro (copy)'])
})

test('a member has one public copy of a deck, however often it is published', async () => {
  const source_deck_id = 'deck_1'
  const names = ['First', 'Second']
  // Both calls run at the same time, and neither can count on seeing the other's row. They must
  // still end up with one id, which the later third publish gets as well.
  const copies = await Promise.all(
    names.map((deck_name) => publish(market.seller, { source_deck_id, deck_name })),
  )
  const { id } = await publish(market.seller, { source_deck_id, deck_name: 'Third' })
  expect(copies.map((copy) => copy.id)).toEqual([id, id])
  // The same source_deck_id from another member makes a separate copy, which survives when the
  // seller's is removed.
  const others = await publish(market.buyer, { source_deck_id })
  const update = { source_deck_id, existing_snapshot_id: id }
  await expect(publish(market.buyer, update)).rejects.toThrow('no longer yours')
  await removeDeck(id, caller(market.seller))
  // Naming a removed copy fails instead of creating it anew.
  await expect(publish(market.seller, update)).rejects.toThrow('is gone')

  const shown = await decksOf(null).select('id').eq('source_deck_id', source_deck_id)
  expect(shown.data).toEqual([{ id: others.id }])
})

test('members can make a deck public only by publishing it, which checks its list', async () => {
  // Asking for public through a save is no error but yields a private deck, whereas asking for
  // featured is refused.
  const own = await save(market.seller, { visibility: 'public' })
  expect(own).toMatchObject({ visibility: 'private', published_at: null })
  await expect(save(market.seller, { visibility: 'featured' })).rejects.toThrow('Admin role required')
  await expect(publish(market.seller, { deck_json: { list: '4 OP02-001' } })).rejects.toThrow('(found 4)')

  const { id } = await publish(market.seller)
  // These go straight to the table, past the schema and the list check. The last one would swap
  // the list of a deck that is already public.
  const writes = [
    decksOf(market.seller).insert({ ...DECK, visibility: 'public' }),
    decksOf(market.seller).update({ visibility: 'public' }).eq('id', own.id),
    decksOf(market.seller).update({ source: 'admin_seeded' }).eq('id', own.id),
    decksOf(market.seller).update({ deck_json: {} }).eq('id', id),
  ]
  for (const write of writes) expect((await write).error?.code).toBe('42501')
})

test('an admin features a deck, which keeps its owner', async () => {
  const { id } = await publish(market.seller)
  expect(await save(market.admin, { id, visibility: 'featured' })).toMatchObject({ source: 'admin_seeded' })
  expect(await market.asOwner('select user_id from saved_decks where id = $1', [id])).toEqual([
    { user_id: market.seller },
  ])
})

test("an admin whose list is outdated doesn't undo the owner's changes", async () => {
  const { id, updated_at } = await publish(market.seller)
  const { updated_at: newest } = await publish(market.seller, {
    existing_snapshot_id: id,
    deck_name: 'Zoro 2',
  })
  // The payload carries the name from DECK, so an accepted outdated save would turn "Zoro 2" back
  // into "Zoro".
  const feature = (seen: string) => save(market.admin, { id, updated_at: seen, visibility: 'featured' })
  await expect(feature(updated_at)).rejects.toThrow('has changed since')
  expect((await decksOf(null).select('deck_name').eq('id', id)).data).toEqual([{ deck_name: 'Zoro 2' }])
  // The second time is a retry, as after a lost response.
  for (const _attempt of [1, 2]) expect(await feature(newest)).toMatchObject({ visibility: 'featured' })
})

test('a deck list that is too long can be saved, but not made public', async () => {
  // Each line break gains 801 characters, a space and 100 times the 8 of "padding ", while the
  // card entries stay as they are.
  const deck_json = { list: DECK.deck_json.list.replaceAll('\n', ` ${'padding '.repeat(100)}\n`) }
  const { id } = await save(market.seller, { deck_json })
  for (const show of [
    () => publish(market.seller, { deck_json }),
    () => save(market.admin, { id, deck_json, visibility: 'featured' }),
  ]) {
    // The async wrapper turns an error thrown directly by the schema into a rejection, so both
    // ways of refusing are caught alike.
    await expect((async () => show())()).rejects.toThrow('too long')
  }
  // Even the service client is stopped, here by a check constraint (23514) instead of missing
  // privileges.
  const update = market.serviceClient.from('saved_decks').update({ visibility: 'public' }).eq('id', id)
  expect((await update).error?.code).toBe('23514')
})
