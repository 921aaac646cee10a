/*
 * Checks how the yen and dollar rates to the peso are refreshed, overridden by hand and read back,
 * with a mock exchange rate service behind them. Each test queues the next answer of the service,
 * runs a refresh and compares the stored settings before and after. A failed refresh has to leave
 * the last good rate in use.
 */
import { afterAll, expect, test } from 'vitest'
import {
  fetchJpyRateSettings,
  readJpyToPhp,
  readUsdPhpRate,
} from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import {
  changeManualRate,
  runForexAutoSync,
  runUsdPhpForexAutoSync,
} from '@/lib/catalogue/exchange-rates/refresh-rates.server'
import { exchangeRatesMock } from '../../../../local-backend/providers/exchange-rates.ts'
import { startMock } from '../../../../local-backend/providers/mock-provider.ts'
import { startShop } from './shop-backend'

const { sql, count, adminId, without } = await startShop()
const provider = await startMock(exchangeRatesMock)
Object.assign(process.env, provider.settings)
afterAll(() => provider.stop())

const answerWith = (PHP: unknown) => provider.addFault({ when: [], answer: { body: { rates: { PHP } } } })

test('the manual yen rate applies only while switched on, and saving it keeps other settings', async () => {
  // A value unrelated to the rate, which shows at the end that saving did not overwrite the row's
  // other columns.
  await sql(`update op_yuyutei_settings set auto_sync_interval = '6h'`)
  // 0.4 is stored, but the switch is still off, so the default of 0.38 applies.
  await changeManualRate({ jpyToPhp: 0.4 }, adminId)
  expect(await readJpyToPhp()).toBe(0.38)
  await changeManualRate({ manualOverride: true }, adminId)
  // The rate may arrive as text and is rounded to four decimals: 0.38125 becomes 0.3813.
  await answerWith('0.38125')
  expect(await runForexAutoSync()).toEqual({ ok: true, rate: 0.3813, source: '127.0.0.1' })
  expect(await fetchJpyRateSettings()).toMatchObject({ jpy_to_php: 0.4, auto_jpy_to_php: 0.3813 })

  const switchOff = () => changeManualRate({ manualOverride: false }, adminId)
  // If the settings cannot be read, the change must throw and leave the switch on.
  await expect(without('select on op_yuyutei_settings', switchOff)).rejects.toThrow()
  expect(await readJpyToPhp()).toBe(0.4)
  await switchOff()
  expect(await readJpyToPhp()).toBe(0.3813)
  expect(await count(`op_yuyutei_settings where auto_sync_interval = '6h' and manual_jpy_to_php = 0.4`)).toBe(
    1,
  )
})

// 0.00001 is positive but becomes 0 at four decimals, so it is refused too.
test.each([
  [{ status: 503 }, /^Forex API HTTP 503$/],
  [{ body: '<html>' }, /JSON/],
  [{ body: 'null' }, /invalid PHP rate/],
  [{ body: { rates: { PHP: 0.00001 } } }, /invalid PHP rate/],
])('the yen rate stays the same after the response %j', async (answer, message) => {
  await runForexAutoSync()
  // Starting from null, the time expected below proves that a failed attempt is recorded as well.
  await sql(`update op_yuyutei_settings set forex_last_synced_at = null`)
  const before = await fetchJpyRateSettings()
  await provider.addFault({ when: [], answer })
  expect(await runForexAutoSync()).toEqual({ ok: false, error: expect.stringMatching(message) })
  expect(await fetchJpyRateSettings()).toEqual({
    ...before,
    forex_last_synced_at: expect.any(String),
    forex_last_status: 'failed',
    forex_last_error: expect.stringMatching(message),
  })
})

test('a failed refresh of the dollar rate changes neither the rate nor its time', async () => {
  // The reset before each test covers the Yuyutei tables but not this one.
  await sql('delete from holvane_fx_rates')
  await answerWith(-1)
  await runUsdPhpForexAutoSync()
  expect(await count('holvane_fx_rates')).toBe(0)

  await answerWith(57.12345)
  expect(await runUsdPhpForexAutoSync()).toEqual({ ok: true, rate: 57.1235 })
  const before = await readUsdPhpRate()
  // The earlier rate and its time stay, and just the status changes.
  await answerWith(null)
  await runUsdPhpForexAutoSync()
  expect(await readUsdPhpRate()).toEqual({ ...before, status: 'failed' })
})
