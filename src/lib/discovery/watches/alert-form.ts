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
  /** The targets, as typed. */
  amounts: Partial<Record<AlertType, string>>
}

export const defaultState: AlertForm = {
  currency: 'PHP',
  isOn: { new_ath: true, daily_move: true, weekly_move: true },
  amounts: {},
}

export const isTarget = (type: string) => type === 'above_target' || type === 'below_target'

type StoredRule = Pick<AlertRule, 'alert_type' | 'currency' | 'threshold_amount' | 'enabled'>

/** `rules` run from the oldest on. Of several of one kind the last counts. */
export function toAlertForm(rules: readonly StoredRule[]): AlertForm {
  if (!rules[0]) return defaultState
  return {
    currency: rules[0].currency as AlertCurrency,
    isOn: Object.fromEntries(rules.map((rule) => [rule.alert_type, rule.enabled])),
    amounts: Object.fromEntries(rules.map((rule) => [rule.alert_type, String(rule.threshold_amount ?? '')])),
  }
}

/** A target without an amount above 0 is left out. */
export function toAlertRules({ currency, isOn, amounts }: AlertForm): AlertConfig[] {
  return AlertTypes.filter((type) => isOn[type]).flatMap((type): AlertConfig[] => {
    const rule = { alert_type: type, currency, enabled: true }
    if (type === 'daily_move' || type === 'weekly_move') return [{ ...rule, move_pct: MOVES[type].percent }]
    if (!isTarget(type)) return [rule]
    const amount = Number(amounts[type])
    return Number.isFinite(amount) && amount > 0 ? [{ ...rule, threshold_amount: amount }] : []
  })
}
