import { afterAll, expect, test } from 'vitest'
import * as terms from '@/data/marketplace'
import { CONDITION_VALUES, PORTFOLIO_GAMES } from '@/lib/collector/portfolio/holding-terms'
import { APPLICATION_GAMES, BREAK_GAMES, PLATFORMS } from '@/lib/community/breaks/break-terms'
import { MAX_PRICE } from '@/lib/listings/listing-price'
import { openMemoryDatabase } from '../../../local-backend/database/open-database.ts'

const database = await openMemoryDatabase()
afterAll(() => database.close())

const HIGHEST_PRICE = [String(MAX_PRICE)]

/** The choices of forms, and the columns that store them, whose checks must accept every choice. */
test.each<[string, string, readonly (string | terms.Choice)[]]>([
  ['listings', 'category', terms.CATEGORIES],
  ['listings', 'game', terms.GAMES],
  ['listings', 'condition', terms.CONDITIONS],
  ['listings', 'language', terms.LANGUAGES],
  ['listings', 'location', terms.PH_LOCATIONS],
  ['listings', 'foil_type', terms.FOIL_TYPES],
  ['listings', 'grading_company', terms.GRADING_COMPANIES],
  ['listings', 'label_type', terms.SLAB_LABEL_TYPES],
  ['listings', 'slab_condition', terms.SLAB_CONDITIONS],
  ['listings', 'sealed_product_type', terms.SEALED_PRODUCT_TYPES],
  ['listings', 'seal_condition', terms.SEAL_CONDITIONS],
  ['auctions', 'category', terms.CATEGORIES],
  ['lf_posts', 'category', terms.LF_CATEGORIES],
  ['lf_posts', 'preferred_grading_company', terms.GRADING_COMPANIES],
  ['breaks', 'game', BREAK_GAMES],
  ['breaks', 'platform', PLATFORMS],
  ['breaker_applications', 'games', APPLICATION_GAMES],
  ['breaker_applications', 'platform', PLATFORMS],
  ['portfolio_holdings', 'game', PORTFOLIO_GAMES],
  ['portfolio_holdings', 'condition', CONDITION_VALUES],
  ['listings', 'price', HIGHEST_PRICE],
  ['verified_sales', 'final_price', HIGHEST_PRICE],
  ['auctions', 'starting_bid', HIGHEST_PRICE],
  ['bids', 'amount', HIGHEST_PRICE],
  ['lf_posts', 'budget_max', HIGHEST_PRICE],
  ['events', 'entry_fee', HIGHEST_PRICE],
])('%s.%s takes every choice of its form', async (table, column, choices) => {
  const values = choices.map((choice) => (typeof choice === 'string' ? choice : choice.value))
  const rows = (column === 'games' ? [values] : values).map((value) => ({ [column]: value }))
  const checks = await database.query<{ rule: string }>(
    `select pg_get_expr(k.conbin, k.conrelid) as rule
     from pg_constraint k join pg_attribute a on a.attrelid = k.conrelid and k.conkey = array[a.attnum]
     where k.contype = 'c' and k.conrelid = $1::regclass and a.attname = $2`,
    [table, column],
  )
  expect(checks.rows).not.toEqual([])
  for (const { rule } of checks.rows) {
    const refused = `select ${column} from jsonb_populate_recordset(null::${table}, $1) where not (${rule})`
    expect((await database.query(refused, [rows])).rows).toEqual([])
  }
})
