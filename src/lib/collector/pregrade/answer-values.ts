import { truncateText } from '@/lib/base/truncate-text'
import { clampPct } from './borders/centering'

// Functions that read single values of the AI's response, which may contain anything.

export const CONFIDENCE_LEVELS = ['low', 'medium', 'high'] as const
export type Confidence = (typeof CONFIDENCE_LEVELS)[number]

const DECIMAL_OR_BLANK = /^([+-]?(\d+(\.\d*)?|\.\d+)(e[+-]?\d+)?)?$/i

/** Reads a number. This is stricter than `Number`, which also converts arrays and hexadecimal strings. */
export function readNumber(value: unknown): number | null {
  const isReadable =
    typeof value === 'string'
      ? DECIMAL_OR_BLANK.test(value.trim())
      : value === null || typeof value === 'number' || typeof value === 'boolean'
  return isReadable && Number.isFinite(Number(value)) ? Number(value) : null
}

export function clamp01(value: unknown): number | null {
  const number = readNumber(value)
  return number === null ? null : clampPct(number)
}

export function clampRating<Word extends string>(
  value: unknown,
  allowed: readonly Word[],
  fallback: Word,
): Word {
  return allowed.find((word) => word === value) ?? fallback
}

export const readText = (value: unknown, length: number): string | null =>
  typeof value === 'string' ? truncateText(value, length) : null

export const readTexts = (value: unknown, count: number): string[] =>
  Array.isArray(value) ? value.filter((entry) => typeof entry === 'string').slice(0, count) : []
