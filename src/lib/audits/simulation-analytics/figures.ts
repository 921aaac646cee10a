/*
 * Small helpers for averages and display text, in which an empty whole gives 0 and a number that
 * isn't finite shows as a dash.
 */
import { sumOf } from '@/lib/base/sum-of'

export const ratio = (part: number, whole: number) => (whole > 0 ? part / whole : 0)

export const meanOf = <Item>(items: readonly Item[], read: (item: Item) => number) =>
  ratio(sumOf(items, read), items.length)

/**
 * The cast restores the key names, which `Object.fromEntries` loses.
 */
export const zeros = <Key extends string>(keys: readonly Key[]) =>
  Object.fromEntries(keys.map((key) => [key, 0])) as Record<Key, number>

export const pct = (fraction: number) => (Number.isFinite(fraction) ? `${(fraction * 100).toFixed(1)}%` : '—')

export const fmt = (value: number, decimals = 2) => (Number.isFinite(value) ? value.toFixed(decimals) : '—')

export const plural = (count: number) => (count === 1 ? '' : 's')
