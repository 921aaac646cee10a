import { clamp } from '@/lib/base/clamp'
export type TcgId = 'onepiece' | 'pokemon' | 'mtg' | 'lorcana' | 'generic'

export type HandTone = 'great' | 'good' | 'warn' | 'bad'

export type HandCounts = {
  size: number
  early: number
  high: number
  starters: number
  searchers: number
  counters: number
  counters2k: number
  defensive: number
  removal: number
  engines: number
  finishers: number
  events: number
  bricks: number
  /** Number of distinct card names. */
  unique: number
} & Partial<GameCounts>

/** Counts that are specific to one game. Only that game's scorer fills them in. */
export type GameCounts = {
  basics: number
  trainers: number
  energies: number
  lands: number
  inkable: number
  uninkable: number
}

export const NO_COUNTS: HandCounts = {
  size: 0,
  early: 0,
  high: 0,
  starters: 0,
  searchers: 0,
  counters: 0,
  counters2k: 0,
  defensive: 0,
  removal: 0,
  engines: 0,
  finishers: 0,
  events: 0,
  bricks: 0,
  unique: 0,
}

/** Scores from 0 to 100. */
export type BreakdownMetrics = {
  curveQuality: number
  consistency: number
  defense: number
  lateGameWeight: number
}

export type MulliganRecommendation = { action: 'KEEP' | 'MULLIGAN'; confidence: number; reasons: string[] }

export type HandEvaluation = {
  verdict: string
  tone: HandTone
  score: number
  positives: string[]
  warnings: string[]
  insights: string[]
  strengths: string[]
  weaknesses: string[]
  openingPlan: string[]
  mulligan: MulliganRecommendation
  metrics: BreakdownMetrics
  stats: HandCounts
  /** The game whose scorer was used or, for an empty hand, the requested game. */
  tcg: string
  schemaVersion: 2
}

export const toScore = (value: number) => clamp(Math.round(value), 0, 100)
