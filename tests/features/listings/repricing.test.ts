import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { runRepricingPass } from '@/lib/listings/reprice.server'
import { type Marketplace, openMarketplace } from '../../marketplace.ts'

let market: Marketplace

beforeAll(async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  market = await openMarketplace()
  process.env.SUPABASE_URL = market.url
  process.env.SUPABASE_SERVICE_ROLE_KEY = market.serviceRoleKey
  // All exchange rates are 1, so that prices are the same in every currency.
  await market.database.exec(`
    insert into holvane_fx_rates (base_currency, quote_currency, rate) values ('USD', 'PHP', 1);
    update op_yuyutei_settings set manual_override = true, manual_jpy_to_php = 1;
    insert into pokemon_cards (card_id, name, set_id, source, language)
    select 'worth-' || price, 'Mew', 'base1', 'demo', 'en' from unnest(array[600, 1000, 1300, 1301]) price;
    insert into pokemon_scrydex_cards (scrydex_id, holvane_card_id) select card_id, card_id from pokemon_cards;
    insert into pokemon_scrydex_prices (scrydex_card_id, variant, condition, price_type, market_price)
    select card_id, 'holofoil', 'NM', 'raw', split_part(card_id, '-', 2)::numeric from pokemon_cards;
    insert into riftbound_scrydex_prices (scrydex_card_id, variant_name, condition, price_type, market_usd)
    values ('OGN-1', 'Foil', 'NM', 'raw', 1200);
    insert into op_yuyutei_prices (card_id, rarity_section, yuyutei_variant_index, price_jpy, source_url)
    values ('OP01-120', 'SEC', 1, 900, ''), ('OP01-120', 'SEC', 2, 1100, ''), ('OP01-120', 'P-SEC', 2, 90000, '');
  `)
})
afterAll(() => market.stop())

const list = (columns: Record<string, unknown>) =>
  market.makeListing({
    pricing_mode: 'market_linked',
    market_link_update_mode: 'live_auto_update',
    market_link_percentage: 100,
    market_link_min_floor: 100,
    market_reference_php: 990,
    auto_pricing_status: 'active',
    ...columns,
  })

async function read(id: string) {
  const [listing] = await market.asOwner(
    `select price::float, market_reference_php::float as reference, auto_pricing_status as status,
      auto_pricing_pause_reason as reason, last_market_reference_checked_at is not null as checked,
      (select array_agg(h.reason || ' ' || h.old_price_php::float || ' ' || h.new_price_php::float)
        from listing_price_history h where listing_id = l.id) as history
    from listings l where id = $1`,
    [id],
  )
  return listing
}

const pokemon = (card: string) => ({ game: 'pokemon', market_reference_card_id: card })
const shanks = {
  game: 'one_piece',
  market_reference_card_id: 'OP01-120_SEC_2',
  market_reference_variant: 'SEC',
}
const swing = (percent: number) => `Computed price would change by ${percent}% — paused for seller review.`
const NO_REFERENCE = 'No reliable Holvane Market Reference for this item right now.'

test('a linked listing is repriced or paused according to its card, limits and old price', async () => {
  const cases: [string, Record<string, unknown>, Record<string, unknown>][] = [
    [
      'a change of exactly 30 %',
      pokemon('worth-1300'),
      { price: 1300, reference: 1300, status: 'active', history: ['auto_repriced 1000 1300'] },
    ],
    [
      'a larger one',
      pokemon('worth-1301'),
      {
        price: 1000,
        reference: 1301,
        status: 'price_swing_review',
        reason: swing(30),
        history: ['paused_price_swing 1000 1000'],
      },
    ],
    ['a large fall', pokemon('worth-600'), { price: 1000, status: 'price_swing_review', reason: swing(40) }],
    [
      'a fall to the floor',
      { ...pokemon('worth-600'), market_link_min_floor: 950 },
      { price: 950, history: ['auto_repriced 1000 950'] },
    ],
    ['the same price', pokemon('worth-1000'), { price: 1000, reference: 1000, checked: true, history: null }],
    [
      'a card without a price',
      pokemon('unknown'),
      { price: 1000, reference: 990, status: 'paused_no_reference', reason: NO_REFERENCE, history: null },
    ],
    [
      'a game that is not followed',
      { game: 'lorcana', market_reference_card_id: 'TFC-1' },
      { status: 'disabled', reason: 'Unsupported game for live auto-update.', history: null },
    ],
    [
      'no floor',
      { ...pokemon('worth-1300'), market_link_min_floor: 0 },
      { status: 'disabled', reason: 'Minimum floor missing — live auto-update disabled.' },
    ],
    [
      'no percentage',
      { ...pokemon('worth-1300'), market_link_percentage: null },
      { status: 'disabled', reason: 'Invalid percentage rule.' },
    ],
    ['one of several prints', { ...shanks, market_reference_variant_key: 'SEC|2' }, { price: 1100 }],
    ['a print that is not known', shanks, { price: 1000, status: 'paused_no_reference' }],
    [
      'a print whose price is gone, beside another one',
      { game: 'riftbound', market_reference_card_id: 'OGN-1', market_reference_variant: 'Normal' },
      { price: 1000, status: 'paused_no_reference' },
    ],
    [
      'a variant that cannot be looked up',
      { ...pokemon('worth-1300'), market_reference_variant: 'x'.repeat(65) },
      { price: 1000, status: 'active', checked: false },
    ],
    [
      'a price whose variant has no name',
      { ...pokemon('worth-1300'), market_reference_variant: '' },
      { price: 1300 },
    ],
    ['a reserved listing', { ...pokemon('worth-1300'), status: 'reserved' }, { price: 1000, checked: false }],
    [
      'a paused one',
      { ...pokemon('worth-1300'), auto_pricing_status: 'paused_no_reference' },
      { price: 1000, checked: false },
    ],
  ]
  const ids = await Promise.all(cases.map(([, columns]) => list(columns)))
  expect(await runRepricingPass()).toEqual({ considered: 14, updated: 4, unchanged: 1, paused: 8, errors: 1 })
  for (const [index, [name, , outcome]] of cases.entries()) {
    expect(await read(ids[index]!), name).toMatchObject(outcome)
  }
})

test('a failed read of prices pauses nothing', async () => {
  const id = await list(pokemon('worth-1300'))
  await market.database.exec('revoke select on pokemon_scrydex_prices from service_role')
  expect((await runRepricingPass()).paused).toBe(0)
  await market.database.exec('grant select on pokemon_scrydex_prices to service_role')
  expect(await read(id)).toMatchObject({ price: 1000, status: 'active', checked: false })
})

test('a second call joins the pass that runs', async () => {
  const id = await list(pokemon('worth-1300'))
  const [first, second] = await Promise.all([runRepricingPass(), runRepricingPass()])
  expect(second).toEqual(first)
  expect(await read(id)).toMatchObject({ history: ['auto_repriced 1000 1300'] })
})
