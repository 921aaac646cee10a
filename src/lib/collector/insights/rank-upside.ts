/*
 * Turns the best-price maps into a ranked list for one category, with a count of why the other
 * cards were left out. Each card with a raw price is paired with a slab price of a matching print,
 * converted to pesos and judged against the category's thresholds. The judgement is either a
 * finished result or the name of an exclusion counter. Results are then sorted, cut to the public
 * maximum and numbered.
 */
import { DAY } from '@/lib/base/time-units'
import { type BestPriceMaps, countCards, type PriceRow, pairPrices } from './best-prices'
import type { GradingUpsideResult } from './upside-result'
import type { GradingUpsideSettings, RankingMethod, UpsideCategory } from './upside-settings'

const FRESH_DAYS = 2
/**
 * A price without a sync date counts as this many days old, so it lowers the confidence but still
 * passes the stale check if the other price is recent.
 */
const AGE_WITHOUT_SYNC = 9999
/**
 * Listed from worst to best, since the position serves as the sort value.
 */
const CONFIDENCE_ORDER = ['low', 'medium', 'high']

const SCORES = {
  net_upside: 'estimated_net_upside_php',
  upside_pct: 'estimated_upside_percent',
  multiplier: 'multiplier',
  psa10_value: 'psa10_reference_php',
} as const

type Rules = { category: UpsideCategory; settings: GradingUpsideSettings; fx: number; now: number }

const noExclusions = () => ({
  missing_raw: 0,
  missing_psa10: 0,
  below_min_raw: 0,
  above_max_raw: 0,
  below_min_psa10: 0,
  below_min_upside: 0,
  stale_data: 0,
})

/**
 * The counter names double as the outcomes of judgeCard, so a new reason needs a counter first.
 */
type Exclusion = keyof ReturnType<typeof noExclusions>

/**
 * Ranks the best cards of one category. Every scanned card is either eligible or counted under exactly one
 * reason for its exclusion.
 */
export function rankUpside(maps: BestPriceMaps, rules: Rules) {
  // Cards with only a PSA 10 price don't occur in rawMap, so the loop below never meets them. They
  // are counted here and added to the scanned total at the end.
  const { psa10Only } = countCards(maps)
  const exclusion = { ...noExclusions(), missing_raw: psa10Only }
  const candidates: GradingUpsideResult[] = []
  for (const [cardId, raws] of maps.rawMap) {
    const prices = pairPrices(raws, maps.psa10Map.get(cardId) ?? [])
    const outcome = prices ? judgeCard(prices, rules) : 'missing_psa10'
    if (typeof outcome === 'string') exclusion[outcome]++
    else candidates.push(outcome)
  }

  // The limit applies after sorting, and ranks are given last, so they run from 1 without gaps.
  // The eligible count still includes the cards that were cut off.
  const { ranking_method, max_public_results } = rules.settings[rules.category]
  const results = candidates
    .sort(bestFirst(rules.category, ranking_method))
    .slice(0, max_public_results)
    .map((candidate, index) => ({ ...candidate, rank: index + 1 }))
  return { results, exclusion, scanned: maps.rawMap.size + psa10Only, eligible: candidates.length }
}

function judgeCard(
  { raw, psa10 }: { raw: PriceRow; psa10: PriceRow },
  { category, settings, fx, now }: Rules,
): GradingUpsideResult | Exclusion {
  const thresholds = settings[category]
  const rawPhp = raw.market_price * fx
  const psa10Php = psa10.market_price * fx
  const netUpside = psa10Php - rawPhp
  const ages = [raw, psa10].map(({ last_synced_at }) =>
    last_synced_at ? (now - Date.parse(last_synced_at)) / DAY : AGE_WITHOUT_SYNC,
  )

  // A card that fails several checks is counted only under the first one, so changing the order
  // changes the counters. A missing maximum becomes Infinity and excludes nothing.
  if (rawPhp < thresholds.min_raw_price_php) return 'below_min_raw'
  if (rawPhp > (thresholds.max_raw_price_php ?? Infinity)) return 'above_max_raw'
  if (psa10Php < thresholds.min_psa10_price_php) return 'below_min_psa10'
  // Takes the newer of the two prices, so a card is stale only if both are too old. With ages of
  // 10 and 0 days it stays in, and the older price then lowers its confidence below.
  if (Math.min(...ages) > settings.stale_threshold_days) return 'stale_data'
  if (netUpside < thresholds.min_net_upside_php) return 'below_min_upside'

  // Only price rows reach this function, so the card's details stay null, and the rank is set
  // after sorting. Grading, shipping and selling costs are 0 here, so the upside is purely the
  // difference between the two prices.
  return {
    rank: 0,
    category,
    scrydex_card_id: raw.scrydex_card_id,
    holvane_card_id: null,
    card_name: null,
    card_number: null,
    rarity: null,
    expansion_name: null,
    expansion_code: null,
    language: null,
    image_url: null,
    variant: raw.variant,
    raw_reference_usd: raw.market_price,
    raw_reference_php: rawPhp,
    psa10_reference_usd: psa10.market_price,
    psa10_reference_php: psa10Php,
    grading_cost_php: 0,
    shipping_handling_php: 0,
    selling_fee_percent: 0,
    selling_fee_php: 0,
    estimated_total_cost_php: rawPhp,
    estimated_net_upside_php: netUpside,
    estimated_upside_percent: (netUpside / rawPhp) * 100,
    multiplier: psa10Php / rawPhp,
    ...classifyConfidence(Math.max(...ages), settings.stale_threshold_days),
    raw_last_synced_at: raw.last_synced_at,
    psa10_last_synced_at: psa10.last_synced_at,
  }
}

/**
 * Rates how reliable a card's prices are. The price thresholds have already been checked, so only the age of
 * the older price matters.
 */
function classifyConfidence(ageDays: number, staleDays: number) {
  // Both limits are inclusive, and ageDays is a fraction: 2.0 days is "high", 2.1 is "medium" if
  // the stale limit allows it.
  if (ageDays <= FRESH_DAYS)
    return { confidence: 'high', notes: 'Fresh raw + PSA 10 references; thresholds met.' }
  if (ageDays <= staleDays) {
    return { confidence: 'medium', notes: 'Both references available; one is older but within threshold.' }
  }
  return { confidence: 'low', notes: 'Thin or aging data; treat as exploratory.' }
}

function bestFirst(category: UpsideCategory, method: RankingMethod) {
  const score = SCORES[method]
  // A cheap card with unreliable prices easily reaches a huge ratio, which would put it at the top.
  const isConfidenceFirst = category === 'hidden' && (method === 'upside_pct' || method === 'multiplier')
  // A negative result puts a first. Each comparison that gives 0 or false passes on to the next,
  // so the later ones only break ties.
  return (a: GradingUpsideResult, b: GradingUpsideResult) => {
    // Positive if b has the higher confidence. For hidden cards ranked by ratio this decides
    // first: a card going from 50 to 200 with high confidence beats one going from 10 to 900 with
    // low confidence.
    const byConfidence = CONFIDENCE_ORDER.indexOf(b.confidence) - CONFIDENCE_ORDER.indexOf(a.confidence)
    return (
      (isConfidenceFirst && byConfidence) ||
      b[score] - a[score] ||
      byConfidence ||
      b.psa10_reference_php - a.psa10_reference_php ||
      b.estimated_upside_percent - a.estimated_upside_percent
    )
  }
}
