/*
 * Turns the builds in deck-builds.ts into saved_decks rows. Each build's starter list is parsed,
 * its swaps are applied, and card names from the database are added to the lines. Cards and their
 * faces are put in place first, since the names are read from the card table.
 */
import { STARTER_DECKS } from '../../src/data/starter-decks/index.ts'
import type { Backend } from '../backend.ts'
import { addCardFaces } from './card-faces.ts'
import { DECK_BUILDS, type DeckBuild } from './deck-builds.ts'
import { addPrintedCards } from './printed-cards.ts'

/**
 * Adds the community's decks. Also adds the One Piece cards, so that starter decks work without a network.
 */
export async function addDemoDecks(backend: Backend) {
  const { database } = backend
  // Includes the swapped-in codes, which may be in no starter list and would otherwise get neither
  // a face nor a name.
  const codes = [
    ...STARTER_DECKS.flatMap(({ list }) => readLines(list).map(({ code }) => code)),
    ...DECK_BUILDS.flatMap(({ swaps }) => Object.values(swaps)),
  ]
  // Has to come before the faces, which are only drawn for cards that already have a row.
  await addPrintedCards(database)
  await addCardFaces(codes, backend)

  await database.asOwner(async (query) => {
    const { rows } = await query<{ code: string; name: string }>(
      'select code, name from public.dozad_cards where code in (select jsonb_array_elements_text($1))',
      [codes],
    )
    const names = new Map(rows.map(({ code, name }) => [code, name]))
    // Used for both the insert and the select, so the two lists can't get out of step.
    const columns = `deck_name, leader_code, leader_name, deck_json, visibility, source, format, notes, tags,
      is_anonymous, published_at, updated_at`
    for (const [place, build] of DECK_BUILDS.entries()) {
      await query(
        `insert into public.saved_decks (user_id, ${columns})
         select (select id from auth.users where email = $2), ${columns}
         from jsonb_populate_record(null::public.saved_decks, $1)`,
        [toRow(build, place, names), `${build.owner}@holvane.test`],
      )
    }
  })
}

function readLines(list: string) {
  // Only the quantity and the code are kept, and anything after a second space is dropped. A line
  // without a space gets an empty code.
  return list.split('\n').map((line) => {
    const [qty, code = ''] = line.split(' ')
    return { qty, code }
  })
}

function toRow(build: DeckBuild, place: number, names: Map<string, string>) {
  const starter = STARTER_DECKS.find(({ id }) => id === build.starter)!
  const lines = readLines(starter.list).map(({ qty, code: stock }) => {
    // Swaps are looked up by the starter's code, and the quantity stays: "4 OP12-095" with a swap
    // to OP01-025 becomes "4 OP01-025" plus its name.
    const code = build.swaps[stock] ?? stock
    return `${qty} ${code} ${names.get(code) ?? ''}`.trim()
  })
  // The gaps grow with the position: 2, 5, 14 and 29 hours for the first four builds. Moving a
  // build therefore changes its age.
  const hoursAgo = 2 + place ** 2 * 3
  const time = new Date(Date.now() - hoursAgo * 3_600_000).toISOString()
  return {
    deck_name: build.name,
    leader_code: starter.leader_code,
    leader_name: starter.leader_name,
    deck_json: { list: lines.join('\n') },
    visibility: build.visibility ?? 'public',
    source: build.visibility === 'featured' ? 'admin_seeded' : 'user_published',
    format: starter.format,
    notes: build.notes,
    tags: build.tags,
    is_anonymous: build.isAnonymous ?? false,
    published_at: build.visibility === 'private' ? null : time,
    updated_at: time,
  }
}
