/*
 * Lets an admin edit the global settings and those of both categories, and save them together. The
 * stored settings are never changed here: edits are collected in separate state and laid over the
 * stored values to form the draft that the fields show. Saving sends the edits alone and marks the
 * settings as stale. The refetched settings then give the form a new key on the page, and the
 * remount clears the edits.
 */
import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { toast } from '@/lib/base/toast'
import { markSettingsStale } from '@/lib/collector/insights/admin-queries'
import { resolveScopeWindow } from '@/lib/collector/insights/scope-window'
import {
  type GradingUpsideSettings,
  type Scope,
  UPSIDE_CATEGORIES,
} from '@/lib/collector/insights/upside-settings'
import { updateAdminInsightSettings } from '@/lib/insights-grading-upside.functions'
import { AdminCard } from './AdminCard'
import { CategorySettingsCard } from './CategorySettingsCard'
import { NumberSetting, SelectSetting } from './setting-fields'

/**
 * The keys are the stored values, so they must match the setting's type. The labels are only for
 * display.
 */
const VISIBILITY_LABELS = { hidden: 'Hidden', admin: 'Admin preview', public: 'Public' }
const SCOPE_LABELS = {
  current_year: 'Current year only',
  last_12_months: 'Last 12 months',
  all_time: 'All time',
}

/**
 * The form for all settings: three cards with a single "Save" button. The server ignores fields that can't be
 * edited.
 */
export function SettingsForm({ stored }: { stored: GradingUpsideSettings }) {
  const queryClient = useQueryClient()
  // Only these are saved: another admin may have hidden the insights since the page was opened.
  const [edited, setEdited] = useState<Partial<GradingUpsideSettings>>({})
  // The merge is shallow: an edited category replaces the stored one as a whole. That is why the
  // category cards' handler spreads `draft[category]` before the new values, and why a change to
  // one of its fields sends the complete category.
  const draft = { ...stored, ...edited }
  // Builds on the edits of the current render, so two calls in the same event would lose the
  // first. Changes that belong together have to go into one call.
  const change = (values: Partial<GradingUpsideSettings>) => setEdited({ ...edited, ...values })
  // Compares values, not whether something was touched: changing 30 to 31 and back leaves the form
  // unchanged, and "Save" stays disabled. Comparing as text works because spreading over the
  // stored object keeps the order of its keys.
  const isDirty = JSON.stringify(draft) !== JSON.stringify(stored)
  const save = useMutation({
    mutationFn: () => updateAdminInsightSettings({ data: edited }),
    onSuccess() {
      toast.success('Settings saved')
      // The edits aren't cleared here. They go when the refetched settings arrive with a new
      // `updated_at`, so the fields don't jump back to the old values in between.
      markSettingsStale(queryClient)
    },
    // The edits stay in place after a failure, so the admin can save again without retyping.
    onError: () => toast.error('Unable to save settings. Please try again.'),
  })

  return (
    <>
      <AdminCard title="Global Settings">
        <div className="grid gap-3 sm:grid-cols-3">
          <SelectSetting
            label="Visibility"
            labels={VISIBILITY_LABELS}
            value={draft.visibility}
            onChange={(visibility) => change({ visibility })}
          />
          <SelectSetting
            label="Scope"
            labels={SCOPE_LABELS}
            value={draft.scope}
            onChange={(scope) => change({ scope })}
          />
          <NumberSetting
            label="Stale threshold (days)"
            value={draft.stale_threshold_days}
            onChange={(days) => change({ stale_threshold_days: days ?? 0 })}
          />
        </div>
        <ScopeWindowNote scope={draft.scope} />
        <div className="flex justify-end gap-2.5">
          <Button disabled={!isDirty || save.isPending} onClick={() => setEdited({})}>
            Reset
          </Button>
          <Button variant="ghost" disabled={!isDirty} busy={save.isPending} onClick={() => save.mutate()}>
            Save
          </Button>
        </div>
      </AdminCard>
      <div className="grid gap-3 sm:grid-cols-2">
        {UPSIDE_CATEGORIES.map((category) => (
          <CategorySettingsCard
            key={category}
            category={category}
            settings={draft[category]}
            onChange={(values) => change({ [category]: { ...draft[category], ...values } })}
          />
        ))}
      </div>
    </>
  )
}

function ScopeWindowNote({ scope }: { scope: Scope }) {
  // Worked out from the draft's scope, so the note follows the selection before it is saved.
  // Without a start date there is no window, and the text for all time is shown.
  const { from, to } = resolveScopeWindow(scope, Date.now())
  return (
    <div className="text-ink-faint text-sm">
      <p>Window: {from ? `${from} → ${to}` : 'All time — no release-date filter (may be slow).'}</p>
      <p>
        Current-year scope keeps insights fast and focused on cards users are more likely to buy raw today.
      </p>
    </div>
  )
}
