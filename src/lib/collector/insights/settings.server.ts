import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import {
  type CategoryChoice,
  categoriesOf,
  type GradingUpsideSettings,
  type SettingsChange,
  toColumns,
  toSettings,
} from './upside-settings'

const table = () => supabaseAdmin.from('insight_grading_upside_settings')

/**
 * Throws if the read fails. If it returned defaults, the admin's form or a new snapshot would use them
 * instead of the saved settings.
 */
export async function fetchSettings(): Promise<GradingUpsideSettings> {
  const { data } = await table().select().eq('id', true).maybeSingle().throwOnError()
  return toSettings(data, Date.now())
}

/** Returns the settings for public pages. If the read fails, the defaults hide their content. */
export function readSettings(): Promise<GradingUpsideSettings> {
  return fetchSettings().catch((error: unknown) => {
    console.error('[insights] the settings cannot be read:', error)
    return toSettings(null, Date.now())
  })
}

export async function changeSettings(change: SettingsChange): Promise<GradingUpsideSettings> {
  const { data } = await table()
    .update(toColumns(change, Date.now()))
    .eq('id', true)
    .select()
    .maybeSingle()
    .throwOnError()
  return toSettings(data, Date.now())
}

export async function unpublish(choice: CategoryChoice) {
  const change: SettingsChange = {}
  for (const category of categoriesOf(choice)) change[category] = { published_run_id: null }
  await changeSettings(change)
  return { ok: true }
}
