/*
 * Turns a scope and a moment into a range of release dates, and into the label and title shown
 * with a list.
 */
import { DAY } from '@/lib/base/time-units'
import type { Scope } from './upside-settings'

/** A range of release dates that includes both ends; null means no limit. */
export type ScopeWindow = { from: string | null; to: string | null; label: string; year: number | null }

/**
 * Takes the UTC date, so at 07:00 on 1 January in Manila (UTC+8) this still gives 31 December.
 */
const utcDate = (time: number) => new Date(time).toISOString().slice(0, 10)

export function resolveScopeWindow(scope: Scope, now: number): ScopeWindow {
  if (scope === 'all_time') return { from: null, to: null, label: 'All time', year: null }
  if (scope === 'last_12_months') {
    // Goes back 365 days, not one calendar year: on 2025-01-15 the range starts at 2024-01-16,
    // because 2024 had a 29 February.
    return { from: utcDate(now - 365 * DAY), to: utcDate(now), label: 'Last 12 months', year: null }
  }
  const year = new Date(now).getUTCFullYear()
  return { from: `${year}-01-01`, to: `${year}-12-31`, label: String(year), year }
}

export function scopePublicTitle(scope: Scope, now: number): string {
  if (scope === 'current_year') return `Top Grading Upside — ${resolveScopeWindow(scope, now).year} Pokémon`
  return scope === 'last_12_months' ? 'Top Grading Upside — Recent Pokémon' : 'Top Grading Upside — Pokémon'
}
