import { expect, test } from 'vitest'
import { toAlertForm, toAlertRules } from './alert-form'

test('without rules the defaults are offered; stored rules come back as they were', () => {
  expect(toAlertRules(toAlertForm([]))).toMatchObject([
    { alert_type: 'new_ath', currency: 'PHP' },
    { alert_type: 'daily_move', move_pct: 10 },
    { alert_type: 'weekly_move', move_pct: 20 },
  ])
  const below = { alert_type: 'below_target', currency: 'JPY', threshold_amount: 1500.5, enabled: true }
  expect(toAlertRules(toAlertForm([below]))).toEqual([below])
})

test.each(['', '0', '1.2.3', '.'])('a target of "%s" is left out', (amount) => {
  expect(
    toAlertRules({ currency: 'PHP', isOn: { above_target: true }, amounts: { above_target: amount } }),
  ).toEqual([])
})
