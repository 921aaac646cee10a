/*
 * Defines the settings of the grading upside lists and translates them to and from one database
 * row. Both categories live in that row, in columns that differ by a prefix, and a single column
 * map drives reading and writing. Reading fills gaps with defaults; writing sends just the fields
 * that a change contains. The schema module imports values from here, while this one imports only
 * a type from it, which avoids a cycle at run time.
 */
import type { Database } from '@/lib/backend/database-types'
import type { SettingsPatch } from './upside-schema'

type SettingsTable = Database['public']['Tables']['insight_grading_upside_settings']

/**
 * The constant lists provide both the types below and the accepted input values of the schema.
 */
export const UPSIDE_CATEGORIES = ['premium', 'hidden'] as const
export const VISIBILITIES = ['hidden', 'admin', 'public'] as const
export const SCOPES = ['current_year', 'last_12_months', 'all_time'] as const
export const RANKING_METHODS = ['net_upside', 'upside_pct', 'multiplier', 'psa10_value'] as const
export const LOW_CONFIDENCE_VISIBILITIES = ['hide', 'below', 'admin'] as const

export type UpsideCategory = (typeof UPSIDE_CATEGORIES)[number]
export type CategoryChoice = UpsideCategory | 'both'
export type Scope = (typeof SCOPES)[number]
export type RankingMethod = (typeof RANKING_METHODS)[number]

export type UpsideCategorySettings = {
  min_raw_price_php: number
  /** Null for the premium category, always set for the hidden one. */
  max_raw_price_php: number | null
  min_psa10_price_php: number
  min_net_upside_php: number
  max_public_results: number
  ranking_method: RankingMethod
  low_confidence_visibility: (typeof LOW_CONFIDENCE_VISIBILITIES)[number]
  published_run_id: string | null
}

export type GradingUpsideSettings = Record<UpsideCategory, UpsideCategorySettings> & {
  visibility: (typeof VISIBILITIES)[number]
  scope: Scope
  stale_threshold_days: number
  updated_at: string
}

/**
 * Used field by field wherever the row has no value. The type of a default matters too: a number
 * here makes readCategory convert the stored value to a number.
 */
const DEFAULTS: Record<UpsideCategory, UpsideCategorySettings> = {
  premium: {
    min_raw_price_php: 3000,
    max_raw_price_php: null,
    min_psa10_price_php: 50_000,
    min_net_upside_php: 20_000,
    max_public_results: 10,
    ranking_method: 'net_upside',
    low_confidence_visibility: 'hide',
    published_run_id: null,
  },
  hidden: {
    min_raw_price_php: 500,
    max_raw_price_php: 3000,
    min_psa10_price_php: 10_000,
    min_net_upside_php: 5000,
    max_public_results: 10,
    ranking_method: 'upside_pct',
    low_confidence_visibility: 'hide',
    published_run_id: null,
  },
}

type Columns = { [Field in keyof UpsideCategorySettings]?: keyof SettingsTable['Row'] }

/**
 * Gives the shared fields their column names: with 'hidden_', `min_raw_price_php` maps to
 * 'hidden_min_raw_php'; with an empty prefix, to 'min_raw_php'.
 */
const columnsWith = <Prefix extends string>(prefix: Prefix) =>
  ({
    min_raw_price_php: `${prefix}min_raw_php`,
    min_psa10_price_php: `${prefix}min_psa10_php`,
    min_net_upside_php: `${prefix}min_net_upside_php`,
    max_public_results: `${prefix}max_results`,
    ranking_method: `${prefix}ranking_method`,
    low_confidence_visibility: `${prefix}low_confidence_visibility`,
    published_run_id: `${prefix}published_run_id`,
  }) as const

/**
 * Only the hidden category has a column for the highest raw price. For premium the field therefore
 * stays null when read, and a value for it in a change is not written.
 */
const COLUMNS: Record<UpsideCategory, Columns> = {
  premium: columnsWith(''),
  hidden: { ...columnsWith('hidden_'), max_raw_price_php: 'hidden_max_raw_php' },
}

export const categoriesOf = (choice: CategoryChoice) => (choice === 'both' ? UPSIDE_CATEGORIES : [choice])

/** Converts a row to settings. The type casts rely on the table's check constraints. */
export function toSettings(row: SettingsTable['Row'] | null, now: number): GradingUpsideSettings {
  function readCategory(category: UpsideCategory) {
    // Copied, because the loop below assigns to it and would otherwise alter the shared defaults.
    const settings: Record<string, unknown> = { ...DEFAULTS[category] }
    for (const [field, column] of Object.entries(COLUMNS[category])) {
      const value = row?.[column]
      // A null column keeps the default, so clearing the hidden category's highest raw price
      // brings back 3000. A 0 is kept, since only null and undefined are skipped.
      if (value != null) settings[field] = typeof settings[field] === 'number' ? Number(value) : value
    }
    return settings as UpsideCategorySettings
  }
  // Without a row, visibility is 'hidden', so nothing is shown publicly until settings can be
  // read.
  return {
    visibility: (row?.visibility ?? 'hidden') as GradingUpsideSettings['visibility'],
    scope: (row?.scope ?? 'current_year') as Scope,
    stale_threshold_days: row?.stale_days ?? 7,
    updated_at: row?.updated_at ?? new Date(now).toISOString(),
    premium: readCategory('premium'),
    hidden: readCategory('hidden'),
  }
}

export type SettingsChange = Omit<SettingsPatch, UpsideCategory> & {
  [Category in UpsideCategory]?: Partial<UpsideCategorySettings>
}

/** Converts a change to columns. Missing fields stay undefined, and are not sent to the backend. */
export function toColumns(change: SettingsChange, now: number): SettingsTable['Update'] {
  // Undefined and null differ here: `{ premium: { published_run_id: null } }` clears
  // 'published_run_id' but leaves 'hidden_published_run_id' undefined and so unchanged.
  const ofCategories = UPSIDE_CATEGORIES.flatMap((category) =>
    Object.entries(COLUMNS[category]).map(([field, column]) => [
      column,
      change[category]?.[field as keyof Columns],
    ]),
  )
  return {
    updated_at: new Date(now).toISOString(),
    visibility: change.visibility,
    scope: change.scope,
    stale_days: change.stale_threshold_days,
    ...Object.fromEntries(ofCategories),
  }
}
