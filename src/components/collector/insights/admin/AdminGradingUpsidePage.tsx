/*
 * Puts together the admin page for grading upside: current state, data audit, settings, run
 * buttons, previews and job history. The settings are loaded here and handed to the overview and
 * the form, while the other sections fetch their own data. The sections don't call each other.
 * They stay in step through the query cache: saving, generating or unpublishing marks queries as
 * stale, and the refetched data then reaches the sections that show it.
 */
import { useQuery } from '@tanstack/react-query'
import { SparklesIcon } from 'lucide-react'
import { ConsoleFrame } from '@/components/providers/ConsoleFrame'
import { Loaded } from '@/components/providers/Loaded'
import { IconTitle } from '@/components/staff/IconTitle'
import { Badge } from '@/components/ui/badge'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import {
  insightAuditQuery,
  insightPreviewQuery,
  insightSettingsQuery,
} from '@/lib/collector/insights/admin-queries'
import type { GradingUpsideSettings } from '@/lib/collector/insights/upside-settings'
import { AdminCard } from './AdminCard'
import { JobHistory } from './JobHistory'
import { PreviewSection } from './PreviewSection'
import { RunControls } from './RunControls'
import { SettingsForm } from './SettingsForm'

export function AdminGradingUpsidePage() {
  // One query feeds the badge, the overview and the form. The badge and the overview show dashes
  // until it has data, and the form waits for it. After a refetch with another `updated_at` the
  // form is mounted anew, which drops edits that weren't saved.
  const settings = useQuery(insightSettingsQuery())
  return (
    <ConsoleFrame
      title={<IconTitle icon={SparklesIcon}>Grading Upside</IconTitle>}
      badge={<Badge>{settings.data?.visibility ?? '—'}</Badge>}
      intro="Pokémon raw → PSA 10 insights. Premium and Hidden categories."
      backLabel="Back to Admin"
    >
      <div className="grid gap-3 sm:grid-cols-2">
        <Overview settings={settings.data} />
        <DataAudit />
      </div>
      {/* The key resets the form whenever the saved settings have changed. */}
      <Loaded query={settings}>{(stored) => <SettingsForm key={stored.updated_at} stored={stored} />}</Loaded>
      <RunControls />
      <Tabs defaultValue="premium">
        <TabList aria-label="Preview">
          <Tab value="premium">Premium Preview</Tab>
          <Tab value="hidden">Hidden Preview</Tab>
        </TabList>
        <TabPanel value="premium">
          <PreviewSection category="premium" />
        </TabPanel>
        <TabPanel value="hidden">
          <PreviewSection category="hidden" />
        </TabPanel>
      </Tabs>
      <JobHistory />
    </ConsoleFrame>
  )
}

/**
 * `settings` is undefined until loaded, hence the dashes. A category without a published run shows
 * a dash, too. Run ids are cut to eight characters, as in the job history, so the two can be
 * matched by eye.
 */
function Overview({ settings }: { settings?: GradingUpsideSettings }) {
  // These are the same queries as in the preview tabs, so the counts agree with the tables there.
  // A count of 0 can mean an empty preview, but also one that is still loading or has failed.
  const premium = useQuery(insightPreviewQuery('premium'))
  const hidden = useQuery(insightPreviewQuery('hidden'))
  return (
    <AdminCard title="Overview">
      <DefinitionList>
        <Definition term="Visibility">{settings?.visibility ?? '—'}</Definition>
        <Definition term="Scope">{settings?.scope ?? '—'}</Definition>
        <Definition term="Premium published">
          {settings?.premium.published_run_id?.slice(0, 8) ?? '—'}
        </Definition>
        <Definition term="Hidden published">
          {settings?.hidden.published_run_id?.slice(0, 8) ?? '—'}
        </Definition>
        <Definition term="Premium preview rows">{premium.data?.results.length ?? 0}</Definition>
        <Definition term="Hidden preview rows">{hidden.data?.results.length ?? 0}</Definition>
      </DefinitionList>
    </AdminCard>
  )
}

/**
 * Loading and errors are handled inside the card, so a slow or failed audit doesn't hold up the
 * rest of the page.
 */
function DataAudit() {
  const query = useQuery(insightAuditQuery())
  return (
    <AdminCard title="Data Audit">
      <Loaded query={query}>
        {(audit) => (
          <DefinitionList>
            <Definition term="Scope">{audit.scope}</Definition>
            <Definition term="Scope sets">{audit.scope_set_count}</Definition>
            <Definition term="Scope cards">{audit.scope_card_count}</Definition>
            <Definition term="In-scope w/ raw">{audit.unique_raw_cards}</Definition>
            <Definition term="In-scope w/ PSA 10">{audit.unique_psa10_cards}</Definition>
            <Definition term="In-scope w/ both">{audit.unique_both_cards}</Definition>
          </DefinitionList>
        )}
      </Loaded>
    </AdminCard>
  )
}
