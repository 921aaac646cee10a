/*
 * Puts the events page together: a heading, a region picker and two tabs that show the same events
 * as a list or a calendar. The region and a cut-off time feed a single query, whose result both
 * tabs share. OrganizerAction decides separately whether the heading offers the create dialog, a
 * note or nothing.
 */
import { useQuery } from '@tanstack/react-query'
import { CalendarDaysIcon, ListIcon, LockIcon, PlusIcon } from 'lucide-react'
import { useState } from 'react'
import { PageHeading } from '@/components/community/PageHeading'
import { BackLink } from '@/components/ui/back-link'
import { Button } from '@/components/ui/button'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { cutOffAt } from '@/lib/community/events/calendar'
import { eventsQuery, useCanCreateEvents } from '@/lib/community/events/event-queries'
import { usePreferredRegion } from '@/lib/community/events/preferred-region'
import { CalendarView } from './CalendarView'
import { EventFormDialog } from './EventFormDialog'
import { EventList } from './EventList'
import { RegionPicker } from './RegionPicker'

export function EventsPage() {
  const [region, chooseRegion] = usePreferredRegion()
  // Computed once per mount and then fixed. It is an argument of the query, so reading the clock
  // at each render could ask for a different query every time.
  const [cutOff] = useState(() => cutOffAt(Date.now()))
  // isLoadingError is true only if the first load failed. When a later refetch fails, the events
  // already loaded stay on screen.
  const { data: events, isLoadingError, refetch } = useQuery(eventsQuery(region, cutOff))
  // False without a failure, so both panels fall through to their content. While data is missing
  // the list shows placeholders, whereas the calendar can already draw its grid without events.
  const failure = isLoadingError && <QueryError onRetry={refetch} />

  return (
    <div className="grid grid-cols-1 gap-3">
      <BackLink to="/">Back to home</BackLink>
      <PageHeading title="Community Events" action={<OrganizerAction />}>
        Tournaments, trade nights, card shows, breaks & meetups across the PH.
      </PageHeading>
      <RegionPicker region={region} onChange={chooseRegion} />
      <Tabs defaultValue="list">
        <TabList aria-label="View">
          <Tab value="list">
            <ListIcon aria-hidden />
            List
          </Tab>
          <Tab value="calendar">
            <CalendarDaysIcon aria-hidden />
            Calendar
          </Tab>
        </TabList>
        <TabPanel value="list">
          {failure ||
            (events ? (
              <EventList events={events} region={region} />
            ) : (
              <Placeholders count={4} className="h-28" />
            ))}
        </TabPanel>
        <TabPanel value="calendar">{failure || <CalendarView events={events ?? []} />}</TabPanel>
      </Tabs>
    </div>
  )
}

function OrganizerAction() {
  const { user } = useAuth()
  const canCreate = useCanCreateEvents()
  // Undefined means the answer isn't known yet. Rendering nothing then keeps the lock note from
  // flashing up for a member who turns out to be allowed.
  if (!user || canCreate === undefined) return null
  if (!canCreate) {
    return (
      <p className="flex items-center gap-1.5 text-ink-faint text-xs">
        <LockIcon aria-hidden className="size-3.5" />
        Verified sellers & breakers only
      </p>
    )
  }
  return (
    <EventFormDialog
      trigger={
        <Button variant="main" size="sm">
          <PlusIcon aria-hidden />
          Create event
        </Button>
      }
    />
  )
}
