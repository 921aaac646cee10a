/*
 * Measures the shop's page parser, the sync of a set and the list of sets, in that order and on
 * one backend. The parser gets generated HTML directly, whereas the sync fetches its page from the
 * mock shop. The later steps build on the earlier ones: the sync needs the stored set, and the
 * list is read beside the rows added last.
 */
import { runnerImport } from 'vite'
import { startMock } from '../../local-backend/providers/mock-provider.ts'
import { drawShopPage } from '../../local-backend/providers/yuyutei/shop-page.ts'
import { yuyuteiMock } from '../../local-backend/providers/yuyutei/yuyutei.ts'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { format, formatTime, measureMedian } from './measure.ts'

type Imports = typeof import('./yuyutei-imports')

const PAGE_URL = 'https://yuyu-tei.jp/sell/opc/s/op01'

/**
 * Codes repeat after 1,000 tiles, so tile 1000 is `OP01-000` again, but with a price of 1,100
 * instead of 100 and another image.
 */
const drawPage = (tiles: number) =>
  drawShopPage(
    Array.from({ length: tiles }, (_, index) => ({
      code: `OP01-${String(index % 1000).padStart(3, '0')}`,
      section: 'SR',
      name: 'ゾロ',
      yen: 100 + index,
      image: `/images/${index}.jpg`,
    })),
  )

/** Returns a page on which a careless regular expression scans the rest of the page again and again. */
function drawBrokenPage(tiles: number) {
  // Each fragment opens something that it doesn't close, and is repeated once per tile. From 400
  // to 4,000 tiles, a linear parser takes about ten times as long, but one that rescans the rest
  // at every tile about a hundred times.
  const unclosed = ['<span <h1 <a href="x" <img alt="OP01-001 SR x" class="', '1,1', '  ', '<span', '<a']
  const junk = unclosed.map((text) => text.repeat(tiles)).join('')
  return `<h2>SR</h2>${junk}<img alt="OP01-002 SR x"><img alt="OP01-003 ${'SR x '.repeat(tiles)}`
}

/**
 * Measures how parsing slows down with larger pages, how many rows the sync of an unchanged page writes, and
 * the size of the set list.
 */
export async function benchYuyutei(): Promise<string[]> {
  const [backend, shop] = await Promise.all([startTestBackend(), startMock(yuyuteiMock)])
  Object.assign(process.env, shop.settings, {
    SUPABASE_URL: backend.url,
    SUPABASE_SERVICE_ROLE_KEY: backend.serviceRoleKey,
  })
  const { module } = await runnerImport<Imports>('./scripts/bench/yuyutei-imports.ts', {
    resolve: { tsconfigPaths: true },
  })
  const game = module.ONE_PIECE_SHOP
  const { database } = backend
  const timeParse = (html: string) =>
    measureMedian(async () => module.parseYuyuteiHtml(game.pages, html, PAGE_URL))
  try {
    const lines: string[] = []
    for (const [kind, draw] of Object.entries({ shop: drawPage, broken: drawBrokenPage })) {
      // The awaits run in order, so the two sizes are not timed at once.
      const [few, many] = [await timeParse(draw(400)), await timeParse(draw(4000))]
      lines.push(`Parsing a ${kind} page: ${formatTime(few)} for 400 tiles, ${formatTime(many)} for 4,000`)
    }

    await database.exec(`insert into op_yuyutei_sets (set_code, yuyutei_url) values ('OP01', '${PAGE_URL}')`)
    // Serves the same body for both calls of `sync` below, so that the second finds nothing
    // changed.
    await shop.addFault({ when: [], times: 2, answer: { body: drawPage(400) } })
    const sync = () => module.runSyncForSet(game, { setCode: 'OP01', url: PAGE_URL, userId: null })
    await sync()
    // Taken between the two syncs, so that the query below leaves out rows last written by the
    // first.
    const again = new Date().toISOString()
    const { imported, elapsedMs } = await sync()
    // Selects no columns, since only the number of rows matters.
    const written = await database.query('select from op_yuyutei_prices where last_synced_at >= $1', [again])
    lines.push(
      `An unchanged page of ${imported} tiles: ${written.rows.length} price rows written, ${elapsedMs} ms`,
    )

    // The added rows share one card and section and differ only in their source, as if they came
    // from 50,000 pages.
    await database.exec(`insert into op_yuyutei_prices (card_id, rarity_section, source_url)
      select 'OP02-001', 'C', page::text from generate_series(1, 50000) page`)
    const time = await measureMedian(() => module.listSets(game), 10)
    const bytes = JSON.stringify(await module.listSets(game)).length
    return [...lines, `The registry beside 50,000 tiles: ${format(bytes)} bytes in ${formatTime(time)}`]
  } finally {
    await Promise.all([backend.stop(), shop.stop()])
  }
}
