/*
 * Draws the settings of one category, premium or hidden, as a card of fields. It keeps no values
 * itself: the fields show `settings`, and each edit goes up through `onChange` as an object with
 * just the changed key. The form above merges that into its draft and passes the result back down.
 * Both categories share the same fields, except that only the hidden one has a raw price cap and a
 * note on ranking.
 */
import type { UpsideCategory, UpsideCategorySettings } from '@/lib/collector/insights/upside-settings'
import { CATEGORY_NAMES } from '@/lib/collector/insights/upside-texts'
import { AdminCard } from './AdminCard'
import { NumberSetting, SelectSetting } from './setting-fields'

const LINES = {
  premium: 'Higher-value cards. Default ranking: Net upside.',
  hidden: 'Lower-cost cards. Ranking uses confidence as a tiebreaker for % / multiplier.',
}
/**
 * The keys are the values kept in the settings, and their order here is the order of the choices.
 */
const RANKING_LABELS = {
  net_upside: 'Net Upside',
  upside_pct: 'Upside %',
  multiplier: 'Multiplier',
  psa10_value: 'PSA 10 Value',
}
const LOW_CONFIDENCE_LABELS = { hide: 'Hide', below: 'Show below', admin: 'Admin only' }

/**
 * The number settings that can't be empty. `max_raw_price_php` is left out because it may be null,
 * so its field is wired up separately and passes null on.
 */
type NumberKey = 'min_raw_price_php' | 'min_psa10_price_php' | 'min_net_upside_php' | 'max_public_results'

type CardProps = {
  category: UpsideCategory
  settings: UpsideCategorySettings
  /**
   * Receives only the changed fields, so the caller has to merge them with the category's other
   * settings.
   */
  onChange: (values: Partial<UpsideCategorySettings>) => void
}

export function CategorySettingsCard({ category, settings, onChange }: CardProps) {
  // Builds the value and the handler for one field, to be spread into a `NumberSetting`.
  const numberOf = (key: NumberKey) => ({
    value: settings[key],
    // A cleared field reports null, which becomes 0 here: clearing "Min raw" sends `{
    // min_raw_price_php: 0 }`.
    onChange: (value: number | null) => onChange({ [key]: value ?? 0 }),
  })
  return (
    <AdminCard title={`${CATEGORY_NAMES[category]} Upside Settings`} line={LINES[category]}>
      <div className="grid grid-cols-2 items-end gap-3 max-[22rem]:grid-cols-1">
        <NumberSetting label="Min raw (₱)" {...numberOf('min_raw_price_php')} />
        {category === 'hidden' && (
          <NumberSetting
            label="Max raw (₱) — cap"
            value={settings.max_raw_price_php}
            onChange={(cap) => onChange({ max_raw_price_php: cap })}
          />
        )}
        <NumberSetting label="Min PSA 10 (₱)" {...numberOf('min_psa10_price_php')} />
        <NumberSetting label="Min net upside (₱)" {...numberOf('min_net_upside_php')} />
        <NumberSetting label="Max public results" {...numberOf('max_public_results')} />
        <SelectSetting
          label="Ranking"
          labels={RANKING_LABELS}
          value={settings.ranking_method}
          onChange={(method) => onChange({ ranking_method: method })}
        />
        <SelectSetting
          label="Low-confidence visibility"
          labels={LOW_CONFIDENCE_LABELS}
          value={settings.low_confidence_visibility}
          onChange={(visibility) => onChange({ low_confidence_visibility: visibility })}
        />
      </div>
      {category === 'hidden' && (
        <p className="text-ink-faint text-sm">
          For Hidden Upside with % / multiplier ranking, confidence is used as a tiebreaker before score to
          avoid thin-data outliers dominating the list.
        </p>
      )}
    </AdminCard>
  )
}
