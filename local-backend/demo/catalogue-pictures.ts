import { createHash } from 'node:crypto'
import type { Backend } from '../backend.ts'
import { addCardFaces, PAINTS, storeCardFace } from './card-faces.ts'

const asFront = `images = jsonb_build_array(jsonb_build_object('type', 'front', 'small', face.value, 'large', face.value))`

/**
 * SQL expressions for each table: what a card's face shows, and how its picture is saved. They avoid Japanese
 * names, since not every machine has a font for them.
 */
const CATALOGUES = [
  {
    table: 'pokemon_scrydex_cards',
    name: `coalesce(raw_payload #>> '{translation,en,name}', name)`,
    caption: `'Pokémon'`,
    mark: 'left(rarity, 1)',
    store: asFront,
  },
  {
    table: 'pokemon_cards',
    name: 'coalesce(search_aliases[1], name)',
    caption: `'Pokémon'`,
    mark: 'left(rarity, 1)',
    // The faces are already in our storage, so nothing has to be copied. Cards whose copy failed in the demo
    // data keep that status.
    store: `image_small_url = face.value, image_large_url = face.value,
      holvane_image_url = case when image_sync_status is null then face.value end,
      image_sync_status = coalesce(image_sync_status, 'synced')`,
  },
  { table: 'lorcana_scrydex_cards', name: 'name', caption: 'scrydex_id', mark: 'cost', store: asFront },
  {
    table: 'riftbound_scrydex_cards',
    name: 'name',
    caption: 'scrydex_id',
    mark: 'left(type, 1)',
    store: asFront,
  },
  {
    table: 'gundam_yuyutei_prices',
    name: 'card_code',
    caption: `'Gundam'`,
    mark: 'left(rarity_section, 1)',
    store: 'yuyutei_image_url = face.value',
  },
]

/** Draws a face for the cards of the demo's card databases. Cards that would look alike share one. */
export async function addCataloguePictures(backend: Backend) {
  const { database } = backend
  for (const { table, name, caption, mark, store } of CATALOGUES) {
    const key = `md5(concat(${name}, ${caption}, ${mark}))`
    const { rows } = await database.query<{
      key: string
      name: string
      caption: string
      mark: string | null
    }>(
      `select distinct ${key} as key, ${name} as name, ${caption} as caption, ${mark} as mark from public.${table}`,
    )
    const faces = await Promise.all(
      rows.map(async (row) => [
        row.key,
        await storeCardFace(row.key, { ...row, color: paintOf(row.name) }, backend),
      ]),
    )
    await database.query(
      `update public.${table} set ${store} from jsonb_each_text($1) as face where face.key = ${key}`,
      [Object.fromEntries(faces)],
    )
  }
  await addOnePiecePictures(backend)
  await addHoldingPictures(backend)
}

/** Gives both One Piece databases, the Japanese and the English one, the faces of our own catalogue. */
async function addOnePiecePictures(backend: Backend) {
  const { database } = backend
  const { rows } = await database.query<{ card_id: string }>(
    'select distinct card_id from public.op_yuyutei_prices',
  )
  await addCardFaces(
    rows.map((tile) => tile.card_id),
    backend,
  )
  await database.exec(`
    update public.op_en_scrydex_cards set ${asFront}
    from (select code, holvane_image_url as value from public.dozad_cards) as face where face.code = scrydex_id
  `)
}

/**
 * Adds the pictures of portfolio holdings. The app copies a card's picture when a holding is added, but the
 * demo's holdings are older than their pictures.
 */
async function addHoldingPictures(backend: Backend) {
  await backend.database.exec(`
    update public.portfolio_holdings set image_url = face.url
    from (
      select 'pokemon', scrydex_id, images #>> '{0,small}' from public.pokemon_scrydex_cards
      union all select 'one_piece', scrydex_id, images #>> '{0,small}' from public.op_en_scrydex_cards
      union all select 'riftbound', scrydex_id, images #>> '{0,small}' from public.riftbound_scrydex_cards
      union all select 'gundam', card_code, yuyutei_image_url from public.gundam_yuyutei_prices
    ) as face (of_game, code, url)
    where face.of_game = game and face.code = card_code and image_url is null
  `)
}

function paintOf(name: string): string {
  const paints = [...PAINTS.keys()]
  return paints[createHash('md5').update(name).digest()[0]! % paints.length]!
}
