import { keepPreviousData, queryOptions, skipToken } from '@tanstack/react-query'
import { containsText, quoteForFilter } from '@/lib/backend/literal-search'
import { supabase } from '@/lib/backend/supabase'
import { logQueryError } from '@/lib/base/log-query-error'
import { MINUTE } from '@/lib/base/time-units'
import { GRADE } from '@/lib/catalogue/cards/card-code'
import { findCard } from '@/lib/catalogue/cards/find-card'
import { findSetTitle, KNOWN_OP_MAIN_SETS, normalizeSetCode } from '@/lib/catalogue/one-piece/set-codes'
import { buildOrClauses, expandSearch } from '@/lib/discovery/browse/expand-search'
import { containsWords } from '@/lib/listings/contains-words'
import {
  getPriceIntelligence,
  getYuyuteiPricesForCard,
  searchCardsForPriceCheck,
} from '@/lib/yuyutei.functions'
import type { PriceVariant } from './price-intelligence.server'

export const priceCheckQuery = (query: string) =>
  queryOptions({
    queryKey: ['price-check', query],
    queryFn: () => searchCardsForPriceCheck({ data: { query } }),
  })

export const cardYenPricesQuery = (cardCode: string) =>
  queryOptions({
    queryKey: ['yuyutei', 'card', cardCode],
    queryFn: () => getYuyuteiPricesForCard({ data: { cardCode } }),
    staleTime: 5 * MINUTE,
  })

export const priceIntelligenceQuery = (variant: PriceVariant | null) =>
  queryOptions({
    queryKey: ['price-intel', variant?.cardCode, variant?.raritySection, variant?.variantIndex],
    queryFn: variant ? () => getPriceIntelligence({ data: variant }) : skipToken,
    gcTime: 5 * MINUTE,
    placeholderData: keepPreviousData,
  })

export type SalesFilters = Partial<Record<'q' | 'game' | 'category' | 'lang' | 'set' | 'num', string>>

export const priceHistoryQuery = (filters: SalesFilters) =>
  queryOptions({ queryKey: ['price-history', filters], queryFn: () => fetchVerifiedSales(filters) })

/**
 * Returns a condition for sales whose title contains the exact text, or that contain each of its words. A
 * search for "100%" must not match just "100". Only the words count for a number such as 4/102 or 10, since the
 * title of 14/102 contains both, and if a word has other names, since "Charizard" contains "AR". Such words are
 * searched as on the browse page.
 */
function findInSale(search: string): string {
  // Without grades, since "BGS" also has another name, but belongs to the number after it.
  const expanded = expandSearch(search.replace(GRADE, ' '))
  // The forms of a card's code start with a space. They don't find unfinished codes such as "OP05-1".
  const named = expanded.perTokenForms.filter(([word = '', ...others]) => word[0] !== ' ' && others[0])
  const others = named.reduce((text, [word]) => text.replace(new RegExp(`\\b${word}\\b`, 'i'), ' '), search)
  const conditions = [
    ...containsWords(others, { atStart: true }),
    ...buildOrClauses({ ...expanded, perTokenForms: named }),
  ]
  const asTyped = containsText('title', search)
  if (conditions.length === 0) return asTyped
  const withSigns = search.split(/\s+/).filter((part) => /[%_\\]/.test(part))
  conditions.push(...withSigns.map((part) => containsText('title', part)))
  const inWords = `and(${conditions.map((condition) => `or(${condition})`)})`
  return /\d\s*\/|^\d\d?\b/.test(search) || named.length > 0 ? inWords : `${asTyped},${inWords}`
}

/** Returns the names of a set in sales. Those of a One Piece set say "OP-01", "OP01" or "Romance Dawn". */
function namesOfSet(text: string): string[] {
  const typed = text.toLowerCase()
  const codes = KNOWN_OP_MAIN_SETS.filter((code) => findSetTitle(code)?.toLowerCase().includes(typed))
  const names = [normalizeSetCode(text), ...codes].flatMap((code) => [
    code,
    code.replace(/-(?=\d)/, ''),
    findSetTitle(code) ?? code,
  ])
  // Visitors type "Base Set", but the catalogue calls it "Base".
  const shortened = typed.replace(/(?<=\bbase) (s(et?)?)?$/, '')
  return [...new Set([shortened, ...names.map((name) => name.toLowerCase())])]
}

async function fetchVerifiedSales(filters: SalesFilters) {
  const read = supabase.from('verified_sales_public').select(
    `id, source, final_price, currency, verified_at, title, set_name, card_number, language, category, game, card_id,
      print`,
  )
  if (filters.q) read.or(findInSale(filters.q))
  const { set, num, game, lang: language } = filters
  const asWritten = [
    ...(set ? [`or(${namesOfSet(set).map((name) => containsText('set_name', name))})`] : []),
    ...(num ? [`card_number.eq.${quoteForFilter(num)}`] : []),
  ]
  if (asWritten.length > 0) {
    const cardId = num
      ? await findCard({ game, language, set_name: set, card_number: num, title: filters.q })
      : null
    const isCard = cardId ? [`card_id.eq.${quoteForFilter(cardId)}`] : []
    read.or([...isCard, `and(${asWritten})`].join(','))
  }
  const exact = { game: filters.game, category: filters.category, language: filters.lang }
  for (const [column, value] of Object.entries(exact)) {
    if (value) read.filter(column, 'eq', value)
  }
  const { data, error } = await read.order('verified_at', { ascending: false }).order('id').limit(200)
  if (error) {
    const failure = new Error(error.message)
    logQueryError('price-history', 'verified_sales_public', failure, { filters })
    throw failure
  }
  return data
}

export type VerifiedSale = Awaited<ReturnType<typeof fetchVerifiedSales>>[number]
