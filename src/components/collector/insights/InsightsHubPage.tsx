/*
 * Lists the available insights, which for now is a single link to the grading upside list.
 * Everything here is fixed text: no query runs, so the page has no loading or error state, and the
 * link shows whatever the visibility setting says. The panel is rendered as the link itself, which
 * makes the whole box clickable. The link passes no `tab`, unlike those on the home card, so the
 * target page picks the category.
 */
import { Link } from '@tanstack/react-router'
import { ArrowRightIcon, TrendingUpIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { EmptyLine } from '@/components/ui/empty-line'
import { Panel } from '@/components/ui/panel'
import { InsightsHeader } from './InsightsHeader'

export function InsightsHubPage() {
  return (
    <div className="grid gap-4">
      <InsightsHeader title="Find grading opportunities and market signals">
        Lightweight tools to help you spot interesting cards. Estimates only — actual outcomes depend on
        condition, grading result, fees, demand, and market movement.
      </InsightsHeader>
      <Panel asChild className="flex items-center gap-3 hover:bg-raised">
        <Link to="/insights/grading-upside">
          <TrendingUpIcon aria-hidden className="size-6 shrink-0 text-gold" />
          <div className="min-w-0 flex-1">
            <div className="flex flex-wrap items-center gap-2">
              <h2>Top 10 Grading Upside</h2>
              <Badge>Pokémon</Badge>
            </div>
            <p className="mt-1 text-ink-soft text-md">
              Pokémon cards with the highest estimated PSA 10 upside based on raw and graded market
              references.
            </p>
          </div>
          <ArrowRightIcon aria-hidden className="size-5 shrink-0 text-gold" />
        </Link>
      </Panel>
      <EmptyLine>
        More insights coming soon — market movers, watchlist signals, and category trends.
      </EmptyLine>
    </div>
  )
}
