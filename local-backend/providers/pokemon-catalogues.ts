import { answerWithPicture } from './made-up-picture.ts'
import type { StandIn } from './stand-in.ts'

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

const notFound = () => new Response('404: Not Found', { status: 404 })

/** The files of the English card-data repository. Like the real ones, its cards do not name their set. */
export const pokemonRepositoryStandIn: StandIn = {
  settings: (url) => ({ POKEMON_DATA_BASE_URL: url }),

  answer(request) {
    const { origin, pathname } = new URL(request.url)
    if (pathname.startsWith('/images/')) return answerWithPicture(pathname)
    const file = pathname.replace('/PokemonTCG/pokemon-tcg-data/master/', '')
    if (file === 'sets/en.json') {
      const total = ENGLISH_CARDS.length
      return Response.json(
        ENGLISH_SETS.map((set) => ({ ...set, series: 'Stand-in', printedTotal: total, total })),
      )
    }
    const set = ENGLISH_SETS.find(({ id }) => file === `cards/en/${id}.json`)
    if (!set) return notFound()
    const cards = ENGLISH_CARDS.map((card, place) => {
      const number = String(place + 1)
      const picture = `${origin}/images/${set.id}/${number}`
      const images = { small: `${picture}.png`, large: `${picture}_hires.png` }
      return { ...card, id: `${set.id}-${number}`, number, images }
    })
    return Response.json(cards)
  },
}

/** The Japanese half of TCGdex. */
export const tcgdexStandIn: StandIn = {
  settings: (url) => ({ TCGDEX_BASE_URL: url }),

  answer(request) {
    const { origin, pathname } = new URL(request.url)
    if (pathname.startsWith('/images/')) return answerWithPicture(pathname)
    const cardCount = { official: JAPANESE_CARDS.length, total: JAPANESE_CARDS.length }
    const sets = JAPANESE_SETS.map((set) => ({ ...set, cardCount, serie: { name: 'Stand-in' } }))
    if (pathname === '/v2/ja/sets') return Response.json(sets)
    if (pathname === '/v2/ja/cards')
      return Response.json(sets.flatMap(({ id }) => listJapaneseCards(id, origin)))
    const set = sets.find(({ id }) => pathname === `/v2/ja/sets/${id}`)
    return set ? Response.json(set) : notFound()
  },
}

function listJapaneseCards(setId: string, origin: string) {
  return JAPANESE_CARDS.map((name, place) => {
    const localId = String(place + 1).padStart(3, '0')
    return { id: `${setId}-${localId}`, localId, name, image: `${origin}/images/${setId}/${localId}` }
  })
}
