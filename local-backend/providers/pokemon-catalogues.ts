/*
 * Imitates two sources of Pokémon card data, one English and one Japanese. Both know a few made-up
 * sets of their own and look up other sets in the demo's tables through `readTable`, so without a
 * demo just the made-up ones exist. Picture paths are answered first, with generated images,
 * because the card lists point back to this same mock.
 */
import type { Row } from './demo-tables.ts'
import { answerWithPicture } from './made-up-picture.ts'
import type { MockProvider } from './mock-provider.ts'

/**
 * The second set has no `updatedAt`, so readers also meet a set without that field.
 */
const ENGLISH_SETS = [
  { id: 'mu1', name: 'Made-up Meadow', releaseDate: '2020/03/06', updatedAt: '2022/10/10 15:12:00' },
  { id: 'mu2', name: 'Made-up Mountain', releaseDate: '2020/06/05' },
]
const ENGLISH_CARDS = [
  { name: 'Durant', supertype: 'Pokémon', hp: '90', types: ['Metal'], rarity: 'Uncommon' },
  { name: 'Rotom V', supertype: 'Pokémon', hp: '190', types: ['Lightning'], rarity: 'Rare Holo V' },
  { name: 'Oddish', supertype: 'Pokémon', hp: '50', types: ['Grass'], rarity: 'Common' },
  { name: 'Trail Map', supertype: 'Trainer', rules: ['Look at the top card of your deck.'] },
]

const JAPANESE_SETS = [
  { id: 'MU1', name: 'ためしの草原' },
  { id: 'MU1a', name: 'ためしの山' },
]
const JAPANESE_CARDS = ['アイアントV', 'スピンロトム', 'ナゾノクサ', 'たびのちず']

/** Converts a card of the demo to a record with the field names of both sources. */
const toRecord = (card: Row) => ({
  id: card.source_card_id,
  name: card.name,
  number: card.number,
  localId: card.number,
  supertype: card.supertype,
  hp: card.hp,
  rarity: card.rarity,
})

const notFound = () => new Response('404: Not Found', { status: 404 })

/**
 * Mocks the files of the English card-data repository. As in the real files, a card's data doesn't include
 * its set.
 */
export const pokemonRepositoryMock: MockProvider = {
  settings: (url) => ({ POKEMON_DATA_BASE_URL: url }),

  async answer(request, { readTable }) {
    const { origin, pathname } = new URL(request.url)
    if (pathname.startsWith('/images/')) return answerWithPicture(pathname)
    const file = pathname.replace('/PokemonTCG/pokemon-tcg-data/master/', '')
    if (file === 'sets/en.json') {
      const total = ENGLISH_CARDS.length
      return Response.json(
        ENGLISH_SETS.map((set) => ({ ...set, series: 'Mock', printedTotal: total, total })),
      )
    }
    // For `cards/en/mu1.json` this is `mu1`. Any other kind of path gives undefined, which matches
    // none of the mock's own sets.
    const setId = /^cards\/en\/(.+)\.json$/.exec(file)?.[1]
    const isOwn = ENGLISH_SETS.some(({ id }) => id === setId)
    const filters = { source_set_id: `eq.${setId}`, language: 'eq.en' }
    // The mock's own sets skip the tables; another set must at least be stored to be found.
    if (!isOwn && (await readTable('pokemon_sets', filters)).length === 0) return notFound()
    const stored = isOwn ? [] : await readTable('pokemon_cards', { ...filters, order: 'card_id' })
    // A stored set without stored cards falls through to the made-up cards below.
    if (stored.length > 0) return Response.json(stored.map(toRecord))
    // The first card of `mu1` gets the id `mu1-1` and the pictures `/images/mu1/1.png` and
    // `/images/mu1/1_hires.png`.
    const cards = ENGLISH_CARDS.map((card, place) => {
      const number = String(place + 1)
      const picture = `${origin}/images/${setId}/${number}`
      const images = { small: `${picture}.png`, large: `${picture}_hires.png` }
      return { ...card, id: `${setId}-${number}`, number, images }
    })
    return Response.json(cards)
  },
}

/** Mocks the Japanese half of TCGdex. */
export const tcgdexMock: MockProvider = {
  settings: (url) => ({ TCGDEX_BASE_URL: url }),

  async answer(request, { readTable }) {
    const { origin, pathname } = new URL(request.url)
    if (pathname.startsWith('/images/')) return answerWithPicture(pathname)
    const cardCount = { official: JAPANESE_CARDS.length, total: JAPANESE_CARDS.length }
    const sets = JAPANESE_SETS.map((set) => ({ ...set, cardCount }))
    if (pathname === '/v2/ja/sets') return Response.json(sets)
    // Lists the cards of all sets at once. Stored cards that belong to one of the mock's own sets
    // are left out, or they would be listed twice.
    if (pathname === '/v2/ja/cards') {
      const stored = await readTable('pokemon_cards', { source: 'eq.tcgdex', order: 'card_id' })
      return Response.json([
        ...sets.flatMap(({ id }) => listJapaneseCards(id, origin)),
        ...stored.filter((card) => !sets.some(({ id }) => id === card.source_set_id)).map(toRecord),
      ])
    }
    // What remains of the path is taken as the set's id, so an unknown path ends in the 404 below.
    const setId = pathname.replace('/v2/ja/sets/', '')
    const own = sets.find(({ id }) => id === setId)
    if (own) return Response.json({ ...own, serie: { name: 'Mock' }, releaseDate: '2020-03-06' })
    const [set] = await readTable('pokemon_sets', { source: 'eq.tcgdex', source_set_id: `eq.${setId}` })
    // The requested id comes last, so that it wins over an `id` column of the row.
    return set ? Response.json({ ...set, id: setId }) : notFound()
  },
}

/**
 * Numbers are padded to three digits: the first card of `MU1` is `MU1-001`. The picture's path has
 * no extension, so it is served as JPEG.
 */
function listJapaneseCards(setId: string, origin: string) {
  return JAPANESE_CARDS.map((name, place) => {
    const localId = String(place + 1).padStart(3, '0')
    return { id: `${setId}-${localId}`, localId, name, image: `${origin}/images/${setId}/${localId}` }
  })
}
