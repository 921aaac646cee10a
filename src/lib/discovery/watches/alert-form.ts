import { readTypedAmount } from '@/lib/base/typed-amount'
import {
  type AlertCurrency,
  type AlertRule,
  type AlertType,
  AlertTypes,
  MOVES,
} from '@/lib/discovery/price-alerts/alert-rule'
import type { AlertConfig } from '@/lib/discovery/price-alerts/alert-schema'

export type AlertForm = {
  currency: AlertCurrency
  isOn: Partial<Record<AlertType, boolean>>
  /** The target prices, as typed. */
  amounts: Partial<Record<AlertType, string>>
}

export const defaultState: AlertForm = {
  currency: 'PHP',
  isOn: { new_ath: true, daily_move: true, weekly_move: true },
  amounts: {},
}

export const TARGET_LABELS = { above_target: 'Above Price', below_target: 'Below Price' }

export const isTarget = (type: string): type is keyof typeof TARGET_LABELS => type in TARGET_LABELS

type StoredRule = Pick<AlertRule, 'alert_type' | 'currency' | 'threshold_amount' | 'enabled'>

/**
 * Fills in the form from the saved rules, which are sorted oldest first. If there are several rules of one
 * type, the last one counts. Only a new watch starts with the defaults: a watched card may have no alerts.
 */
export function toAlertForm(rules: readonly StoredRule[], isWatched: boolean): AlertForm {
  if (!rules[0]) return isWatched ? { ...defaultState, isOn: {} } : defaultState
  return {
    currency: rules[0].currency as AlertCurrency,
    isOn: Object.fromEntries(rules.map((rule) => [rule.alert_type, rule.enabled])),
    amounts: Object.fromEntries(rules.map((rule) => [rule.alert_type, String(rule.threshold_amount ?? '')])),
  }
}

/**
 * Throws if a target has no amount. Skipping it would delete its saved rule, because all rules are replaced.
 */
export function toAlertRules({ currency, isOn, amounts }: AlertForm): AlertConfig[] {
  return AlertTypes.filter((type) => isOn[type]).flatMap((type): AlertConfig[] => {
    const rule = { alert_type: type, currency, enabled: true }
    if (type === 'daily_move' || type === 'weekly_move') return [{ ...rule, move_pct: MOVES[type].percent }]
    if (!isTarget(type)) return [rule]
    const threshold_amount = readTypedAmount(amounts[type] ?? '')
    if (!threshold_amount) throw new Error(`Enter an amount for “${TARGET_LABELS[type]}”, or switch it off.`)
    return [{ ...rule, threshold_amount }]
  })
}
