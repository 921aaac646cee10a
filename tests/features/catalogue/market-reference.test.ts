import { afterAll, beforeAll, expect, test } from 'vitest'
import { findMarketReference } from '@/lib/catalogue/market-reference/find-reference.server'
import { sortVariants } from '@/lib/catalogue/pokemon/pokemon-variants'
import { fetchPricedVariants } from '@/lib/catalogue/pokemon/pokemon-variants.server'
import { storeListingReference } from '@/lib/listings/listing-reference.server'
import { type Marketplace, openMarketplace } from '../../marketplace.ts'

let backend: Marketplace

beforeAll(async () => {
  backend = await openMarketplace()
  process.env.SUPABASE_URL = backend.url
  process.env.SUPABASE_SERVICE_ROLE_KEY = backend.serviceRoleKey
  await backend.database.exec(`
    insert into pokemon_cards (card_id, name, set_id, source, language)
    values ('base1-4', 'Charizard', 'base1', 'demo', 'en'), ('base1-5', 'Clefairy', 'base1', 'demo', 'en');
    insert into pokemon_scrydex_cards (scrydex_id, holvane_card_id)
    values ('base1-4', 'base1-4'), ('base1-5', 'base1-5'), ('base1-5-copy', 'base1-5');
    insert into pokemon_scrydex_prices (scrydex_card_id, variant, condition, price_type, grade, market_price)
    select 'base1-4', 'holofoil', 'NM', 'graded', grade::text, 900 from generate_series(1, 250) grade
    union all values ('base1-4', 'holofoil', 'NM', 'raw', '', 400), ('base1-5', 'holofoil', 'NM', 'raw', '', 9);
    insert into pokemon_scrydex_prices (scrydex_card_id, variant, condition, price_type, market_price, is_signed, is_error)
    values ('base1-4', 'holofoil', 'NM', 'raw', 9000, true, false), ('base1-4', 'holofoil', 'NM', 'raw', 8000, false, true);
  `)
})
afterAll(() => backend.stop())

const charizard = { game: 'pokemon', cardId: 'base1-4' } as const

test('a famous card has its plain price among signed, misprinted and hundreds of graded ones', async () => {
  expect(await findMarketReference(charizard)).toMatchObject({ source_amount: 400, php: null, fx_rate: null })
})

test('dollars turn into pesos once a rate is stored', async () => {
  await backend.database.exec(
    `insert into holvane_fx_rates (base_currency, quote_currency, rate) values ('USD', 'PHP', 57.5)`,
  )
  expect(await findMarketReference(charizard)).toMatchObject({ php: 23000, fx_rate: 57.5 })
})

test('a card that two Scrydex cards are linked to has no price', async () => {
  expect(await findMarketReference({ game: 'pokemon', cardId: 'base1-5' })).toMatchObject({
    card_name: 'Clefairy',
    source_amount: null,
  })
})

test('the sell form starts with the common variant of a card, not with its first edition', async () => {
  await backend.database.exec(`
    insert into pokemon_cards (card_id, name, set_id, source, language) values ('base1-58', 'Pikachu', 'base1', 'demo', 'en');
    insert into pokemon_scrydex_cards (scrydex_id, holvane_card_id) values ('base1-58', 'base1-58');
    insert into pokemon_scrydex_prices (scrydex_card_id, variant, condition, price_type, market_price)
    values ('base1-58', 'firstEdition', 'NM', 'raw', 60), ('base1-58', 'unlimited', 'NM', 'raw', 4)`)
  const variants = sortVariants(await fetchPricedVariants('base1-58'))
  expect(variants.map(({ variant }) => variant)).toEqual(['unlimited', 'firstEdition'])
})

test('only its seller or an admin can make the server store the market price of a listing', async () => {
  const id = await backend.makeListing({ market_reference_card_id: 'base1-4' })
  const store = (userId: string) => storeListingReference(id, { supabase: backend.clientFor(userId), userId })
  const read = () =>
    backend.asOwner('select market_reference_php::float as php, market_reference_variant from listings')
  await expect(store(backend.other)).rejects.toMatchObject({ status: 403 })
  await expect(store(backend.moderator)).rejects.toMatchObject({ status: 403 })
  expect(await read()).toEqual([{ php: null, market_reference_variant: null }])
  for (const user of [backend.seller, backend.admin]) {
    await backend.asOwner('update listings set market_reference_php = null')
    await store(user)
    expect(await read()).toEqual([{ php: 23000, market_reference_variant: 'holofoil' }])
  }
  // Staff then see no picked card, so its price must not count for the item.
  for (const change of [`category = 'sealed'`, `category = 'singles', game = 'lorcana'`]) {
    await backend.asOwner(`update listings set market_reference_php = null, ${change}`)
    await store(backend.seller)
    expect(await read()).toMatchObject([{ php: null }])
  }
  await backend.asOwner('update profiles set banned = true where id = $1', [backend.seller])
  await expect(store(backend.seller)).rejects.toThrow('suspended')
})

test('a failed read is not "no price"', async () => {
  await backend.database.exec('revoke select on pokemon_scrydex_prices from service_role')
  await expect(findMarketReference(charizard)).rejects.toThrow('permission denied')
})
