/*
 * Compares raw and graded card prices in two tabs, premium and hidden, each with its own ranked
 * list. The open tab lives in the URL: choosing one navigates, the route's search parameters
 * change, and the page renders with the new value. Both lists are requested at once, whichever tab
 * is open, and each is handed to a CategoryList together with its loading state. The badge for the
 * scope above the tabs follows the open list.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi } from '@tanstack/react-router'
import { TrendingUpIcon } from 'lucide-react'
import { BackLink } from '@/components/ui/back-link'
import { Badge } from '@/components/ui/badge'
import { Notice } from '@/components/ui/notice'
import { Panel } from '@/components/ui/panel'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { publicUpsideQuery } from '@/lib/collector/insights/upside-queries'
import { CategoryList } from './CategoryList'
import { InsightsHeader } from './InsightsHeader'

const route = getRouteApi('/insights/grading-upside')

export function GradingUpsidePage() {
  const { tab } = route.useSearch()
  const navigate = route.useNavigate()
  // Neither query waits for its tab to be opened, so the other list is usually there when the
  // visitor switches. It can also lend its scope to the badge below.
  const premium = useQuery(publicUpsideQuery('premium'))
  const hidden = useQuery(publicUpsideQuery('hidden'))
  // Each list has its own scope, which is that of its snapshot.
  const { data: shown } = tab === 'hidden' ? hidden : premium
  // Prefers the open tab's answer and then takes whichever has arrived. If the hidden tab is open
  // but still loading, the badge shows the premium scope for the moment; with no answer at all it
  // is left out.
  const scopeLabel = (shown ?? premium.data ?? hidden.data)?.scope_label

  // Sets no state of its own, as the tab is read back from the URL, which also lets a reload or a
  // shared link open the same one. Replacing the history entry means that the back button leaves
  // the page instead of stepping through the tabs, and the scroll position is kept because the
  // tabs sit partway down.
  function openTab(chosen: string) {
    void navigate({ search: { tab: chosen }, replace: true, resetScroll: false })
  }

  return (
    <div className="grid grid-cols-1 gap-3">
      <BackLink to="/insights">Insights</BackLink>
      <InsightsHeader
        title={
          <>
            <TrendingUpIcon aria-hidden className="size-6 text-gold" />
            Top Grading Upside
          </>
        }
      >
        Pokémon cards with the strongest raw-to-PSA 10 market reference gap.
      </InsightsHeader>
      <div className="flex gap-2">
        <Badge>Pokémon</Badge>
        {scopeLabel && <Badge>{scopeLabel}</Badge>}
      </div>
      <Panel className="text-ink-soft text-sm">
        <p>
          <strong className="text-ink">Estimated Upside</strong> = PSA 10 Reference − Raw Reference.
        </p>
        <p>Fees and grading costs are not included in this MVP.</p>
      </Panel>
      <Tabs value={tab} onValueChange={openTab}>
        <TabList aria-label="Category" className="*:flex-1 *:justify-center">
          <Tab value="premium">Premium Upside</Tab>
          <Tab value="hidden">Hidden Upside</Tab>
        </TabList>
        <TabPanel value="premium">
          <p className="text-ink-soft text-md">Higher-value Pokémon cards with strong PSA 10 upside.</p>
          <CategoryList category="premium" answer={premium.data} isLoading={premium.isPending} />
        </TabPanel>
        <TabPanel value="hidden">
          <p className="text-ink-soft text-md">Lower-cost cards with interesting grading upside signals.</p>
          <Notice tone="warn" className="mt-3">
            <p>
              Hidden Upside highlights lower-cost cards with interesting reference gaps. These may have
              thinner data or lower liquidity.
            </p>
            <p>Check confidence and card condition carefully before grading.</p>
          </Notice>
          <CategoryList category="hidden" answer={hidden.data} isLoading={hidden.isPending} />
        </TabPanel>
      </Tabs>
      <Notice>
        <p>
          Estimates only. This is not financial advice. Actual grading results depend on card condition,
          centering, grading outcome, fees, demand, and market movement.
        </p>
        <p className="mt-1">
          Holvane uses market references for comparison. Actual buy/sell prices may differ.
        </p>
      </Notice>
    </div>
  )
}
