/*
 * Validates the input of a card search and of a price lookup, and derives both types from the
 * parsed output, after defaults and conversions.
 */
import { z } from 'zod'
import { TRADE_FORMATS, TRADE_GAMES, TRADE_LANGUAGES } from './trade-item'

/**
 * The limit's bounds are checked before it is rounded down, so 12.7 becomes 12 but 40.5 is
 * refused.
 */
export const TradeSearchInput = z.object({
  game: z.enum(TRADE_GAMES),
  query: z.string().min(1).max(120),
  limit: z.number().min(1).max(40).transform(Math.floor).default(15),
  language: z.enum(TRADE_LANGUAGES).optional(),
})

export const TradeReferenceInput = z.object({
  game: z.enum(TRADE_GAMES),
  language: z.enum(TRADE_LANGUAGES),
  format: z.enum(TRADE_FORMATS),
  cardId: z.string().min(1).max(120),
  variantKey: z.string().max(80).optional(),
  gradingCompany: z.string().max(20).optional(),
  grade: z.string().max(8).optional(),
})

export type TradeSearch = z.output<typeof TradeSearchInput>
export type TradeReferenceRequest = z.output<typeof TradeReferenceInput>
