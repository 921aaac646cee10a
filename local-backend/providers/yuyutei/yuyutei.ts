import type { StandIn } from '../stand-in.ts'
import { drawShopPage, type ShopTile } from './shop-page.ts'

const CARDS_IN_A_SET = 24
const NAMES = ['見習い剣士', '航海士', '砲撃手', '船大工', '整備士', '赤い試作機', '白い量産機']

/** The plain rarities of each game from the rarest down, and how it names their parallel prints. */
const GAMES = {
  opc: { rarities: ['SR', 'R', 'UC', 'C'], parallelOf: (rarity: string) => `P-${rarity}` },
  gcg: { rarities: ['LR', 'R', 'U', 'C'], parallelOf: (rarity: string) => `${rarity}+` },
}
const PRICES = [1200, 300, 80, 30]

/** Has a page for any set code: 24 cards, of which every fourth has a parallel print, so 30 tiles. */
export const yuyuteiStandIn: StandIn = {
  settings: (url) => ({ YUYUTEI_STAND_IN_URL: url }),
  answer(request, { pageSize }) {
    const [, game, set] = new URL(request.url).pathname.match(/^\/sell\/(opc|gcg)\/s\/([a-z]+\d\d)$/) ?? []
    if (!set) return new Response('Not found', { status: 404 })
    const tiles = makeUpTiles(game as keyof typeof GAMES, set.toUpperCase())
    return new Response(drawShopPage(tiles.slice(0, pageSize)), {
      headers: { 'content-type': 'text/html; charset=utf-8' },
    })
  },
}

function makeUpTiles(game: keyof typeof GAMES, setCode: string): ShopTile[] {
  const { rarities, parallelOf } = GAMES[game]
  return Array.from({ length: CARDS_IN_A_SET }).flatMap((_, index) => {
    const rank = index % rarities.length
    const plain = {
      code: `${setCode}-${String(index + 1).padStart(3, '0')}`,
      section: rarities[rank]!,
      name: NAMES[index % NAMES.length]!,
      yen: PRICES[rank]! + index * 10,
    }
    if (rank > 0) return [plain]
    return [
      plain,
      { ...plain, section: parallelOf(plain.section), name: `${plain.name}(パラレル)`, yen: plain.yen * 5 },
    ]
  })
}
