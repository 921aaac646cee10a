import type { ReadTable } from '../demo-tables.ts'
import type { MockProvider } from '../mock-provider.ts'
import { drawShopPage, type ShopTile } from './shop-page.ts'

const CARDS_IN_A_SET = 24
const NAMES = ['見習い剣士', '航海士', '砲撃手', '船大工', '整備士', '赤い試作機', '白い量産機']

/** The plain rarities of each game, the rarest first, and the names of their parallel prints. */
const GAMES = {
  opc: {
    prices: 'op_yuyutei_prices',
    rarities: ['SR', 'R', 'UC', 'C'],
    parallelOf: (rarity: string) => `P-${rarity}`,
  },
  gcg: {
    prices: 'gundam_yuyutei_prices',
    rarities: ['LR', 'R', 'U', 'C'],
    parallelOf: (rarity: string) => `${rarity}+`,
  },
}
const PRICES = [1200, 300, 80, 30]

/**
 * Mocks the shop's list page for any set code. Sets of the demo have their stored tiles. All others have 24
 * cards, of which every fourth has a parallel print: 30 tiles.
 */
export const yuyuteiMock: MockProvider = {
  settings: (url) => ({ YUYUTEI_MOCK_URL: url }),
  async answer(request, { pageSize, readTable }) {
    const [, game, set] = new URL(request.url).pathname.match(/^\/sell\/(opc|gcg)\/s\/([a-z]+\d\d)$/) ?? []
    if (!set) return new Response('Not found', { status: 404 })
    const key = game as keyof typeof GAMES
    const stored = await listStoredTiles(key, set, readTable)
    const tiles = stored.length > 0 ? stored : makeUpTiles(key, set.toUpperCase())
    return new Response(drawShopPage(tiles.slice(0, pageSize)), {
      headers: { 'content-type': 'text/html; charset=utf-8' },
    })
  },
}

async function listStoredTiles(game: keyof typeof GAMES, set: string, readTable: ReadTable) {
  const rows = await readTable(GAMES[game].prices, {
    source_url: `like.*/sell/${game}/s/${set}`,
    order: 'yuyutei_variant_index,id',
  })
  return rows.map(
    (row): ShopTile => ({
      code: row.card_id ?? row.card_code,
      section: row.rarity_section,
      name: row.card_name_jp,
      yen: row.price_jpy,
      isSoldOut: row.stock_text === 'sold_out',
    }),
  )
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
