import { afterAll, beforeEach, expect, test } from 'vitest'
import { auditGradingData } from '@/lib/collector/insights/prices.server'
import { listRuns, readAdminPreview, readPublicResults } from '@/lib/collector/insights/results.server'
import { changeSettings, fetchSettings, unpublish } from '@/lib/collector/insights/settings.server'
import { estimateSnapshots, generateSnapshots } from '@/lib/collector/insights/snapshots.server'
import { toEditableGradingUpsideSettingsPayload } from '@/lib/collector/insights/upside-schema'
import { openMarketplace } from '../../marketplace.ts'

const backend = await openMarketplace()
afterAll(() => backend.stop())
process.env.SUPABASE_URL = backend.url
process.env.SUPABASE_SERVICE_ROLE_KEY = backend.serviceRoleKey
const run = (sql: string) => backend.database.exec(sql)

await run(`
  insert into pokemon_scrydex_expansions (expansion_id, name, release_date) values ('new', 'New', now());
  insert into pokemon_scrydex_cards (scrydex_id, name, expansion_id) values ('fresh', 'Charizard', 'new');
  insert into pokemon_scrydex_prices (scrydex_card_id, variant, price_type, company, grade, market_price, currency, last_synced_at)
  values ('fresh', 'holofoil', 'RAW', '', '', 100, 'USD', now()), ('fresh', 'reverseHolofoil', 'raw', '', '', 180, 'USD', now()),
    ('fresh', 'holofoil', 'graded', 'psa', '10', 1000, 'USD', now()), ('fresh', 'normal', 'graded', 'PSA', '10', 90000, 'JPY', now()),
    ('fresh', 'holofoil', 'graded', 'BGS', '10', 5000, 'USD', now()),
    ('aging', 'holofoil', 'raw', '', '', 100, 'USD', null), ('aging', 'holofoil', 'graded', 'PSA', '10', 2000, 'USD', now());
  insert into pokemon_scrydex_prices (scrydex_card_id, variant, price_type, company, grade, market_price, is_signed)
  values ('fresh', 'holofoil', 'raw', '', '', 3000, true), ('fresh', 'holofoil', 'graded', 'PSA', '10', 90000, true);
  insert into pokemon_scrydex_prices (scrydex_card_id, price_type, market_price)
  select 'bulk-' || card, 'raw', 1 from generate_series(1, 2100) card;
`)

beforeEach(async () => {
  await run(
    `insert into holvane_fx_rates (base_currency, quote_currency, rate) values ('USD', 'PHP', 56) on conflict do nothing`,
  )
  await changeSettings({
    visibility: 'public',
    scope: 'all_time',
    premium: { low_confidence_visibility: 'hide' },
  })
  await generateSnapshots('premium', Date.now())
})

const shown = async () => (await readPublicResults('premium', Date.now())).results

test('a snapshot reads every page of prices, and leaves out yen and other graders', async () => {
  expect((await listRuns())[0]).toMatchObject({ status: 'success', cards_scanned: 2102, cards_eligible: 2 })
  expect(await shown()).toMatchObject([
    { card_name: 'Charizard', raw_reference_php: 5600, psa10_reference_php: 56_000 },
  ])
})

test('the public sees what the settings allow, the preview everything', async () => {
  await changeSettings({ premium: { low_confidence_visibility: 'below' } })
  expect(await shown()).toHaveLength(2)
  await changeSettings({ scope: 'current_year' })
  expect(await readPublicResults('premium', Date.now())).toMatchObject({ scope_label: 'All time' })
  await changeSettings({ visibility: 'admin' })
  expect(await shown()).toEqual([])
  await changeSettings({ visibility: 'public' })
  await unpublish('both')
  expect(await shown()).toEqual([])
  expect((await readAdminPreview('premium')).results).toHaveLength(2)
})

test('an estimate and the audit keep to the scope and store nothing', async () => {
  const runs = await listRuns()
  await changeSettings({ scope: 'current_year' })
  expect((await estimateSnapshots(Date.now())).premium).toMatchObject({
    runId: null,
    scanned: 1,
    eligible: 1,
  })
  expect(await auditGradingData(Date.now())).toMatchObject({
    psa10_rows: 4,
    scope_card_count: 1,
    unique_both_cards: 1,
  })
  expect(await listRuns()).toEqual(runs)
})

test('a generation that fails leaves the published snapshot as it was', async () => {
  const before = await shown()
  await run('alter table insight_grading_upside_results add constraint broken check (false) not valid')
  await expect(generateSnapshots('both', Date.now())).rejects.toThrow(/broken/)
  await run('alter table insight_grading_upside_results drop constraint broken; delete from holvane_fx_rates')
  await generateSnapshots('premium', Date.now())
  expect((await listRuns()).slice(0, 2)).toMatchObject([
    { status: 'error', exclusion_breakdown: { no_fx_rate: 1 } },
    { status: 'error', results_count: 0 },
  ])
  expect(await shown()).toEqual(before)
})

test('a patch cannot choose the published run or take the cap away', async () => {
  const { premium, hidden } = await fetchSettings()
  const thresholds = { published_run_id: null, max_raw_price_php: null }
  const patch = toEditableGradingUpsideSettingsPayload({ premium: thresholds, hidden: thresholds })
  expect(await changeSettings(patch)).toMatchObject({ premium, hidden })
})
