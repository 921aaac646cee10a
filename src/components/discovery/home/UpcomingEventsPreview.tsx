/*
 * Previews upcoming events for a region that the visitor picks. The preferred region is the shared
 * state: RegionPicker changes it, and Events receives it and queries again. Events returns bare
 * grid items rather than a container, so that cards, skeletons and the empty message all sit in
 * the parent's grid.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { CalendarIcon, MapPinIcon } from 'lucide-react'
import { useState } from 'react'
import { EventCard } from '@/components/community/events/EventCard'
import { RegionPicker } from '@/components/community/events/RegionPicker'
import { Button } from '@/components/ui/button'
import { Section } from '@/components/ui/section'
import { Skeleton } from '@/components/ui/skeleton'
import { MINUTE, startOfStep } from '@/lib/base/time-units'
import { homeEventsQuery } from '@/lib/community/events/event-queries'
import { usePreferredRegion } from '@/lib/community/events/preferred-region'

export function UpcomingEventsPreview() {
  const [region, chooseRegion] = usePreferredRegion()
  return (
    <Section
      title="Upcoming Events Near You"
      action={<Link to="/events">See calendar</Link>}
      className="mt-7"
    >
      <RegionPicker region={region} onChange={chooseRegion} />
      <div className="mt-2 grid grid-cols-1 gap-2 sm:grid-cols-2">
        <Events region={region} />
      </div>
      <Button variant="ghost" size="sm" asChild className="mt-3">
        <Link to="/events">
          <CalendarIcon aria-hidden />
          See Calendar
        </Link>
      </Button>
    </Section>
  )
}

function Events({ region }: { region: string }) {
  // Computed once per mount and kept in state. Reading the clock during each render would hand the
  // query a new cutoff time after time, and the step of five minutes keeps the value coarse.
  // Choosing another region doesn't renew it.
  const [cutOff] = useState(() => new Date(startOfStep(Date.now(), 5 * MINUTE)).toISOString())
  const { data: events = [], isPending } = useQuery(homeEventsQuery(region, cutOff))

  // Two skeletons fill one row of the two-column grid.
  if (isPending) return ['a', 'b'].map((key) => <Skeleton key={key} className="h-52 rounded-md" />)
  // The region 'all' is a special value and not a place name, so it gets its own wording. The
  // message spans all columns.
  if (events.length === 0) {
    return (
      <p className="col-span-full rounded-md border border-line border-dashed px-6 py-6 text-center text-ink-soft text-md">
        <MapPinIcon aria-hidden className="mx-auto mb-2 size-6 text-gold" />
        {region === 'all' ? 'No upcoming events yet.' : `No upcoming events in ${region} yet.`}{' '}
        <Link to="/events" className="link">
          Browse the calendar
        </Link>
        .
      </p>
    )
  }
  return events.map((event) => <EventCard key={event.id} event={event} compact />)
}
