/*
 * Shows the first premium result on the home page, with links to the full lists. Two queries run
 * side by side. The premium one decides whether the section appears at all and fills its main
 * part, while the hidden one only adds an extra link once it has results. Neither query has an
 * error state here: a failed premium query leaves the same "being prepared" placeholder as an
 * empty list, and a failed hidden query just leaves its link out.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { ChevronRightIcon, SparklesIcon, TrendingUpIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { homeUpsideQuery } from '@/lib/collector/insights/upside-queries'
import type { UpsideCategory } from '@/lib/collector/insights/upside-settings'
import { premiumLabel } from '@/lib/collector/insights/upside-texts'
import { ResultFigures, ResultIdentity } from './ResultSummary'

export function HolvaneInsightsHomeCard() {
  const premium = useQuery(homeUpsideQuery('premium'))
  const hidden = useQuery(homeUpsideQuery('hidden'))
  // This tests the visibility setting, not the "hidden" category. It comes after both hooks
  // because React needs them called in the same order on every render. Before the data arrives
  // there is no visibility to test, so the placeholder shows first and the section vanishes if the
  // answer is "hidden".
  if (premium.data?.visibility === 'hidden') return null

  const results = premium.data?.results ?? []
  // Undefined for an empty list, which is what switches the figures and the list link to the
  // placeholder and a disabled button. Both boxes are `h-30`, so the swap doesn't change the
  // height.
  const [top] = results
  return (
    <section aria-labelledby="home-insights" className="mt-7">
      <div className="flex items-center justify-between gap-3">
        <h2 id="home-insights" className="flex items-center gap-2">
          <SparklesIcon aria-hidden className="size-4.5 text-gold" />
          Holvane Insights
        </h2>
        <Link to="/insights" className="link inline-flex items-center text-sm">
          See all <ChevronRightIcon aria-hidden className="size-4" />
        </Link>
      </div>
      <p className="text-ink-faint text-sm">Daily market signals for collectors.</p>
      <Panel className="mt-2.5 grid grid-cols-1 gap-2.5">
        <div className="flex items-center gap-2 whitespace-nowrap">
          <TrendingUpIcon aria-hidden className="size-4 shrink-0 text-good" />
          <h3 className="font-semibold text-sm">Top Grading Upside</h3>
          <Badge className="block min-w-0 truncate">{premiumLabel(results.length)}</Badge>
        </div>
        <p className="text-ink-soft text-sm">Pokémon cards with the strongest raw-to-PSA 10 reference gap.</p>
        {top ? (
          <div className="flex h-30 flex-col justify-between">
            <ResultIdentity result={top} />
            <ResultFigures result={top} labels={['Raw', 'PSA 10', 'Upside']} />
          </div>
        ) : (
          <div className="grid h-30 place-content-center rounded-md border border-line border-dashed text-center">
            <p className="text-ink-soft text-md">Insights are being prepared.</p>
            <p className="text-ink-faint text-xs">Check back soon</p>
          </div>
        )}
        {top ? (
          <ListLink tab="premium">View Full List</ListLink>
        ) : (
          <Button size="sm" disabled>
            Check back soon
          </Button>
        )}
        {/* Reserves the link's space, so that the page below doesn't move when it appears. */}
        {hidden.isPending && <div className="h-9" />}
        {Boolean(hidden.data?.results.length) && (
          <ListLink tab="hidden">Hidden Upside also available</ListLink>
        )}
        <p className="text-2xs text-ink-faint">
          Estimates only. Actual grading results depend on condition, centering, grading outcome, fees,
          demand, and market movement.
        </p>
      </Panel>
    </section>
  )
}

/**
 * Both categories lead to the same page, and `tab` in the search params tells it which list is
 * meant.
 */
function ListLink({ tab, children }: { tab: UpsideCategory; children: string }) {
  return (
    <Button asChild size="sm" variant={tab === 'premium' ? 'ghost' : 'quiet'}>
      <Link to="/insights/grading-upside" search={{ tab }}>
        {children}
        <ChevronRightIcon aria-hidden />
      </Link>
    </Button>
  )
}
