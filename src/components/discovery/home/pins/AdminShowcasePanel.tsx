/*
 * Lets staff see the pinned listings, search for others and pin them, with an explanation below.
 * The parts share no React state: the pinned list and the search each have their own query, and
 * changes go through the functions from pin-queries. Both lists draw their rows with PinSummary,
 * the pinned ones inside PinnedRow with its form.
 */
import { useQuery } from '@tanstack/react-query'
import { CrownIcon, SearchIcon } from 'lucide-react'
import { useState } from 'react'
import { ActionButton } from '@/components/staff/ActionButton'
import { IconTitle } from '@/components/staff/IconTitle'
import { StaffCard } from '@/components/staff/StaffCard'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Panel } from '@/components/ui/panel'
import { SearchInput } from '@/components/ui/search-input'
import { Section } from '@/components/ui/section'
import { featureNow, pinnedQuery, pinSearchQuery } from '@/lib/discovery/home/pins/pin-queries'
import { PinnedRow } from './PinnedRow'
import { PinSummary } from './PinSummary'

/** Lets admins pin listings to the home page's showcase, in front of those that it picks automatically. */
export function AdminShowcasePanel() {
  return (
    <>
      <CurrentPins />
      <PinSearch />
      <HowItWorks />
    </>
  )
}

/**
 * The count shows a dash until the query succeeds, so that loading or failure isn't taken for zero
 * pins. StaffList gets the whole query rather than its data, and keys the rows by id, which keeps
 * each PinnedRow's unsaved input with its own listing.
 */
function CurrentPins() {
  const pins = useQuery(pinnedQuery())
  return (
    <Section
      title={
        <IconTitle icon={CrownIcon}>Currently Featured ({pins.isSuccess ? pins.data.length : '—'})</IconTitle>
      }
      className="mt-0"
    >
      <StaffList
        query={pins}
        keyOf={byId}
        empty="No admin-featured listings. The homepage showcase is filled by the smart auto-feature system."
        emptyIcon={CrownIcon}
      >
        {(row) => <PinnedRow row={row} />}
      </StaffList>
    </Section>
  )
}

/**
 * The text goes to pinSearchQuery unchanged, and that function decides whether it is enough to
 * search for. While the query is disabled the list isn't rendered at all, so "No active listings
 * match." doesn't appear before a search. A showcase_priority above 0 counts as pinned: such a
 * listing still appears among the results, but its button is disabled and reads "Pinned", while 0
 * leaves it ready to feature.
 */
function PinSearch() {
  const [text, setText] = useState('')
  const results = useQuery(pinSearchQuery(text))
  return (
    <Section title={<IconTitle icon={SearchIcon}>Feature a listing</IconTitle>}>
      <SearchInput
        aria-label="Title or listing ID"
        placeholder="Search by title or paste listing ID…"
        className="mb-3"
        value={text}
        onValueChange={setText}
      />
      {results.isEnabled && (
        <StaffList
          query={results}
          keyOf={byId}
          empty="No active listings match."
          emptyIcon={SearchIcon}
          className="gap-2"
        >
          {(listing) => (
            <StaffCard label={listing.title} className="p-2.5">
              <PinSummary listing={listing}>
                <ActionButton
                  variant="ghost"
                  disabled={listing.showcase_priority > 0}
                  action={() => featureNow(listing)}
                >
                  {listing.showcase_priority > 0 ? 'Pinned' : 'Feature'}
                </ActionButton>
              </PinSummary>
            </StaffCard>
          )}
        </StaffList>
      )}
    </Section>
  )
}

/**
 * Fixed text that isn't derived from the ranking code, so a change to the rules has to be made
 * here by hand.
 */
function HowItWorks() {
  return (
    <Section title="How it works">
      <Panel className="grid gap-2 text-ink-soft text-md">
        <p>
          <b className="font-semibold text-ink">Tier 1 — Admin Featured</b> always appears first, sorted by
          priority weight (higher = first). Expired entries are skipped automatically.
        </p>
        <p>
          <b className="font-semibold text-ink">Tier 2 — Smart Auto-Feature</b> fills remaining slots using a
          weighted score across views, watchlist, offers, recency, rarity, slab/graded status, and seller
          verification. Low-quality listings (no image, suspicious, duplicates, cheap commons) are filtered
          out.
        </p>
      </Panel>
    </Section>
  )
}
