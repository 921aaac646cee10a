/*
 * Tests `evaluateAlert` with short daily price histories and a fixed clock. `makeRule` fills in a
 * rule, `judge` turns a list of prices into a history that ends now, and the tests compare the
 * text of the notification or the new state of the rule.
 */
import { expect, test } from 'vitest'
import { HOUR } from '@/lib/base/time-units'
import type { AlertRule } from './alert-rule'
import { evaluateAlert } from './evaluate-alert'

const now = Date.parse('2026-06-01T00:00:00Z')
const hoursAgo = (hours: number) => new Date(now - hours * HOUR).toISOString()

/**
 * Rules are armed, in yen and have not been triggered yet, unless a test overrides these columns.
 */
const makeRule = (columns: Partial<AlertRule>) =>
  ({
    ...{ card_code: 'OP01-001', rarity_section: 'SR', variant_index: 2, currency: 'JPY', is_armed: true },
    ...{ threshold_amount: null, move_pct: null, last_triggered_at: null, last_trigger_price: null },
    ...columns,
  }) as AlertRule

/** Judges a rule by a history with one price per day, the last of them now. */
function judge(rule: AlertRule, prices: number[], rate = 0.38) {
  const history = prices.map((price_yen, day) => ({
    price_yen,
    captured_at: hoursAgo((prices.length - 1 - day) * 24),
  }))
  return evaluateAlert(rule, { history, rate, now })
}

/**
 * Eight daily prices, so the first is exactly seven days old. Without it the oldest is six days
 * old, and a weekly move has no price to start from.
 */
const week = (first: number, last: number) => [...Array(7).fill(first), last]

// A record must be beaten, not equalled, while a target is reached at its exact amount. A price of
// 0 counts as no price, so it doesn't reach a target below 100. A daily move rests for 24 hours:
// it is silent after 23 and speaks again after exactly 24.
test.each<[Partial<AlertRule>, number[], string | undefined]>([
  [{ alert_type: 'new_ath' }, [100], undefined],
  [{ alert_type: 'new_ath' }, [100, 120, 150], 'Current: ¥150 • Previous ATH: ¥120'],
  [{ alert_type: 'new_ath', last_trigger_price: 150 }, [100, 120, 150], undefined],
  [{ alert_type: 'new_ath', last_trigger_price: 200 }, [200, 150, 180], undefined],
  [{ alert_type: 'new_atl', currency: 'PHP' }, [5000, 4000, 3000], 'Current: ₱1,140 • Previous ATL: ₱1,520'],
  [{ alert_type: 'new_atl' }, [100, 120, 100], undefined],
  [{ alert_type: 'below_target', threshold_amount: 100 }, [100], 'Current: ¥100 • Target: ¥100'],
  [{ alert_type: 'below_target', threshold_amount: 100 }, [0], undefined],
  [{ alert_type: 'above_target' }, [100], undefined],
  [{ alert_type: 'daily_move' }, [1000, 1100], '+10.0% in 24H • Now ¥1,100'],
  [{ alert_type: 'daily_move', move_pct: 11 }, [1000, 1100], undefined],
  [{ alert_type: 'daily_move', last_triggered_at: hoursAgo(23) }, [1000, 1300], undefined],
  [{ alert_type: 'daily_move', last_triggered_at: hoursAgo(24) }, [1000, 1300], '+30.0% in 24H • Now ¥1,300'],
  [{ alert_type: 'weekly_move' }, week(1000, 750), '-25.0% in 7 Days • Now ¥750'],
  [{ alert_type: 'weekly_move' }, week(1000, 750).slice(1), undefined],
])('%j on %j says %s', (rule, prices, body) => {
  expect(judge(makeRule(rule), prices)?.notification?.body).toBe(body)
})

test('a price target notifies once, and again only after the price has crossed back', () => {
  const rule = makeRule({ alert_type: 'above_target', currency: 'PHP', threshold_amount: 1000 })
  // The state of each verdict is carried into the next one, as the database would do. At 0.38
  // pesos per yen, 3000 is ₱1,140 and fires; the second 3000 finds the rule disarmed; 2500 is ₱950
  // and rearms it silently; the last 3000 fires again.
  const told = [3000, 3000, 2500, 3000].map((price) => {
    const verdict = judge(rule, [price])
    Object.assign(rule, verdict?.state)
    return verdict?.notification
  })
  const notification = {
    title: '🔔 Price Target Reached — OP01-001 SR #2',
    body: 'Current: ₱1,140 • Target: ₱1,000',
    link: '/price/OP01-001/SR/2',
  }
  expect(told).toEqual([notification, undefined, undefined, notification])
})

test('a target in pesos is reached at exactly its amount', () => {
  const rule = makeRule({ alert_type: 'above_target', currency: 'PHP', threshold_amount: 1015 })
  // Only firing disarms a rule, so this shows that the target was reached.
  expect(judge(rule, [2900], 0.35)?.state.is_armed).toBe(false)
})
