/*
 * Decides whether one alert rule fires at the current price, without reading or writing anything
 * itself. The caller passes the price history, the exchange rate and the time, and stores the
 * state that comes back, on which the next check depends. Records are held back by the last
 * announced price, targets by `is_armed`, and moves by the time of the last trigger. Prices stay
 * in yen throughout; they are converted only to compare them with a target and to display them.
 */
import { DAY } from '@/lib/base/time-units'
import { type PricePoint, priceAt } from '@/lib/catalogue/price-pages/price-trend'
import {
  type AlertCurrency,
  type AlertRule,
  type AlertType,
  CURRENCY_SIGNS,
  MOVES,
  nameSection,
} from './alert-rule'

export type TriggerState = Pick<AlertRule, 'is_armed' | 'last_triggered_at' | 'last_trigger_price'>

/** The rule's new state, and the notification for its owner. Rearming a target sends no notification. */
export type Verdict = { state: TriggerState; notification?: { title: string; body: string; link: string } }

type Market = {
  /** Oldest first; the last point is the price now. */
  history: readonly PricePoint[]
  /** Pesos per yen. */
  rate: number
  now: number
}

const TITLES: Record<AlertType, string> = {
  new_ath: 'New All-Time High',
  new_atl: 'New All-Time Low',
  above_target: 'Price Target Reached',
  below_target: 'Buying Opportunity',
  daily_move: 'Strong Daily Movement',
  weekly_move: 'Strong Weekly Movement',
}

/** Checks a rule against the market. Returns `null` if nothing changes. */
export function evaluateAlert(rule: AlertRule, { history, rate, now }: Market): Verdict | null {
  const latest = history.at(-1)?.price_yen
  // Stops at an empty history and also at a price of 0, which would otherwise reach every target
  // below.
  if (!latest) return null

  const type = rule.alert_type as AlertType
  const currency = rule.currency as AlertCurrency
  // Rounded to a millionth: 2,900 × 0.35 is just short of 1,015 in binary, and would miss that target.
  const convert = (yen: number) => (currency === 'PHP' ? Number((yen * rate).toFixed(6)) : yen)
  const current = fmtCurrency(convert(latest), currency)
  // Keeps `is_armed` unless told otherwise, since only targets use it. The trigger price is stored
  // in yen, so a later comparison does not depend on the exchange rate.
  const fire = (body: string, is_armed = rule.is_armed): Verdict => ({
    state: { is_armed, last_triggered_at: new Date(now).toISOString(), last_trigger_price: latest },
    notification: { title: `🔔 ${TITLES[type]} — ${nameForVariant(rule)}`, body, link: linkToVariant(rule) },
  })

  switch (type) {
    case 'new_ath':
    case 'new_atl': {
      const beaten = findBeatenRecord(rule, history, latest)
      if (beaten === null) return null
      const record = type === 'new_ath' ? 'Previous ATH' : 'Previous ATL'
      // Both prices are converted at the current rate: 3,000 and 4,000 yen at 0.38 read ₱1,140 and
      // ₱1,520.
      return fire(`Current: ${current} • ${record}: ${fmtCurrency(convert(beaten), currency)}`)
    }
    case 'above_target':
    case 'below_target': {
      const { threshold_amount: target, is_armed, last_triggered_at, last_trigger_price } = rule
      if (target === null) return null
      const isReached = type === 'above_target' ? convert(latest) >= target : convert(latest) <= target
      // Disarming keeps the alert from being repeated on each run while the price stays beyond the
      // target.
      if (isReached && is_armed)
        return fire(`Current: ${current} • Target: ${fmtCurrency(target, currency)}`, false)
      // The price has moved back, so the target may fire again. The details of the last trigger
      // are kept as they were.
      if (!isReached && !is_armed) return { state: { is_armed: true, last_triggered_at, last_trigger_price } }
      return null
    }
    case 'daily_move':
    case 'weekly_move': {
      const { days, percent } = MOVES[type]
      const since = now - days * DAY
      const base = priceAt(history, since)
      // The rest lasts as long as the period of the move. A trigger exactly at `since` no longer
      // blocks.
      const isResting = rule.last_triggered_at !== null && Date.parse(rule.last_triggered_at) > since
      if (!base || isResting) return null
      // Measured in yen, so a change of the exchange rate alone is not a move. From 1000 to 750 is
      // -25 %, and the absolute value lets a fall trigger as well as a rise.
      const move = ((latest - base) * 100) / base
      if (Math.abs(move) < (rule.move_pct ?? percent)) return null
      return fire(
        `${move >= 0 ? '+' : ''}${move.toFixed(1)}% in ${days === 1 ? '24H' : '7 Days'} • Now ${current}`,
      )
    }
  }
}

/**
 * Returns the previous high or low if the latest price beats both it and the last price that was announced.
 */
function findBeatenRecord(rule: AlertRule, history: readonly PricePoint[], latest: number): number | null {
  // Strict in both directions, so equalling a record is not news.
  const beats = (a: number, b: number) => (rule.alert_type === 'new_ath' ? a > b : a < b)
  const earlier = history.slice(0, -1).map((point) => point.price_yen)
  if (earlier.length === 0) return null
  const record = earlier.reduce((best, price) => (beats(price, best) ? price : best))
  // Without this, a price that stays at its new high would be announced again on each run until
  // the next point enters the history. With 150 announced, another look at 100, 120, 150 returns
  // `null`.
  const isNews = rule.last_trigger_price === null || beats(latest, rule.last_trigger_price)
  // A record of 0 is not treated as a price that can be beaten.
  return record > 0 && beats(latest, record) && isNews ? record : null
}

const fmtCurrency = (amount: number, currency: AlertCurrency) =>
  CURRENCY_SIGNS[currency] + Math.round(amount).toLocaleString('en-US')

const nameForVariant = (rule: AlertRule) =>
  `${rule.card_code} ${nameSection(rule.rarity_section, rule.variant_index)}`

const linkToVariant = (rule: AlertRule) =>
  `/price/${encodeURIComponent(rule.card_code)}/${encodeURIComponent(rule.rarity_section)}/${rule.variant_index}`
