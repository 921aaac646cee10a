/*
 * Shows the LF board, with the URL's search as the single source of its state. The section chips
 * and LFFilters don't keep the chosen filters themselves: they call change, which navigates, and
 * the new search then gives a new query for LFList. The same search values are offered to
 * SaveSearchButton, so a member can keep the current filters.
 */
import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { PlusIcon, TargetIcon } from 'lucide-react'
import { ContextualTip } from '@/components/accounts/onboarding/ContextualTip'
import { PageHeading } from '@/components/community/PageHeading'
import { SaveSearchButton } from '@/components/discovery/saved-searches/SaveSearchButton'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { Panel } from '@/components/ui/panel'
import { LF_DISCLAIMER } from '@/data/marketplace'
import { lfFeedQuery } from '@/lib/community/lf/lf-list-queries'
import { LF_SECTIONS, type LfSearch } from '@/lib/community/lf/lf-search'
import { LFFilters } from './LFFilters'
import { LFList } from './LFList'
import { LFRecentlyFound } from './LFRecentlyFound'

const route = getRouteApi('/lf/')

export function LFFeedPage() {
  const search = route.useSearch()
  const navigate = route.useNavigate()
  const posts = useQuery(lfFeedQuery(search))
  // Lays the changes over the current search, so a caller passes just the keys it alters. A key
  // set to undefined clears that filter: { q: 'a', urgent: true } with { urgent: undefined } keeps
  // q alone. The scroll position stays, so the list doesn't jump at each filter.
  const change = (changes: LfSearch) =>
    navigate({ search: (current) => ({ ...current, ...changes }), resetScroll: false })
  // A missing section means 'recent', and the chip for 'recent' writes undefined to match, so the
  // default view has one URL form.
  const { section = 'recent', q, game, category, language, location, budget, urgent, cash } = search

  // The default name joins whichever of q, game and category are set, and falls back to 'My LF
  // search' if none is. The saved filter calls the flag cash_ready, while the URL calls it cash.
  return (
    <div className="grid grid-cols-1 gap-3">
      <PageHeading
        title="LF Board"
        mark={<TargetIcon />}
        action={
          <Button asChild variant="main" size="sm">
            <Link to="/lf/new">
              <PlusIcon aria-hidden />
              Post LF
            </Link>
          </Button>
        }
      >
        Looking For — buyer requests across the marketplace
      </PageHeading>
      <ContextualTip storageKey="tip.lf">
        Post cards you're looking for and let sellers contact you directly.
      </ContextualTip>
      <Panel className="py-2.5 text-ink-faint text-xs">{LF_DISCLAIMER}</Panel>
      <ChipRow aria-label="Section">
        {LF_SECTIONS.map(({ value, label }) => (
          <Chip
            key={value}
            selected={value === section}
            onClick={() => change({ section: value === 'recent' ? undefined : value })}
          >
            {label}
          </Chip>
        ))}
      </ChipRow>
      <LFFilters search={search} onChange={change} />
      <div className="justify-self-end">
        <SaveSearchButton
          type="lf"
          filters={{ q, game, category, language, location, budget, urgent, cash_ready: cash }}
          defaultName={[q, game, category].filter(Boolean).join(' · ') || 'My LF search'}
        />
      </div>
      <LFList query={posts} />
      {section !== 'found' && <LFRecentlyFound />}
    </div>
  )
}
