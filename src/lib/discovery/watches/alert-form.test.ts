/*
 * Checks the way from stored rules to the form and back, and that a target without a usable amount
 * is refused only while it is switched on.
 */
import { expect, test } from 'vitest'
import { toAlertForm, toAlertRules } from './alert-form'

test('the form shows the stored rules, or the defaults for a new watch', () => {
  expect(toAlertRules(toAlertForm([], false))).toMatchObject([
    { alert_type: 'new_ath', currency: 'PHP' },
    { alert_type: 'daily_move', move_pct: 10 },
    { alert_type: 'weekly_move', move_pct: 20 },
  ])
  expect(toAlertRules(toAlertForm([], true))).toEqual([])
  // The amount is text in the form, so 1500.5 must survive the way there and back.
  const below = { alert_type: 'below_target', currency: 'JPY', threshold_amount: 1500.5, enabled: true }
  expect(toAlertRules(toAlertForm([below], true))).toEqual([below])
})

test.each(['', '0', '1.2.3', '.'])('a target of "%s" is refused, unless it is off', (below_target) => {
  const form = { currency: 'PHP', amounts: { below_target } } as const
  expect(() => toAlertRules({ ...form, isOn: { below_target: true } })).toThrow('amount for “Below Price”')
  expect(toAlertRules({ ...form, isOn: {} })).toEqual([])
})
