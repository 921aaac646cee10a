/*
 * Draws a month as a grid of days with event titles, and lists the events of a selected day below
 * it. CalendarView holds two independent dates: the cursor decides which month is drawn, the
 * selection whose events are listed. Paging moves only the cursor, and a click on a day changes
 * only the selection. Cells and list take their events from the same array through eventsOn, so
 * nothing is fetched here.
 */
import { addMonths, format, isSameDay, isSameMonth } from 'date-fns'
import { useState } from 'react'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { Section } from '@/components/ui/section'
import { cn } from '@/lib/base/cn'
import { calendarDay, daysOfMonthGrid, eventsOn } from '@/lib/community/events/calendar'
import type { CommunityEvent } from '@/lib/community/events/event-queries'
import { EventCard } from './EventCard'

/**
 * The order must match the first weekday of the rows that daysOfMonthGrid returns, as the headings
 * and the days share one grid of seven columns.
 */
const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat']
/**
 * A cell shows this many titles and counts the rest: 5 events give 2 titles and "+3 more".
 */
const TITLES_IN_A_CELL = 2

/** Only rendered after a click, so never on the server, whose "today" may differ from the browser's. */
export function CalendarView({ events }: { events: readonly CommunityEvent[] }) {
  const today = calendarDay(Date.now())
  // Only the month and year of this date matter for what is drawn. addMonths falls back to the
  // last day of a shorter month, so 31 January leads to the end of February and no month is
  // skipped.
  const [cursor, setCursor] = useState(today)
  // Null until a day is clicked. It survives paging, so the list may belong to a month that is no
  // longer drawn, and clicking the selected day again keeps it selected.
  const [selected, setSelected] = useState<Date | null>(null)
  return (
    <>
      <div className="flex items-center">
        <h2 aria-live="polite" className="flex-1">
          {format(cursor, 'MMMM yyyy')}
        </h2>
        <IconButton
          label="Previous month"
          className="text-2xl"
          onClick={() => setCursor(addMonths(cursor, -1))}
        >
          ‹
        </IconButton>
        <Button size="sm" onClick={() => setCursor(today)}>
          Today
        </Button>
        <IconButton label="Next month" className="text-2xl" onClick={() => setCursor(addMonths(cursor, 1))}>
          ›
        </IconButton>
      </div>
      <div className="mt-2 grid grid-cols-7 gap-0.5 sm:gap-1">
        {WEEKDAYS.map((weekday) => (
          <span key={weekday} aria-hidden className="pb-1 text-center text-2xs text-ink-faint">
            {weekday}
          </span>
        ))}
        {daysOfMonthGrid(cursor).map((day) => (
          <DayCell
            key={day.getTime()}
            day={day}
            events={eventsOn(day, events)}
            isToday={isSameDay(day, today)}
            isInMonth={isSameMonth(day, cursor)}
            isSelected={selected !== null && isSameDay(day, selected)}
            onSelect={() => setSelected(day)}
          />
        ))}
      </div>
      <div aria-live="polite">
        {selected && <DayList day={selected} events={eventsOn(selected, events)} />}
      </div>
    </>
  )
}

/**
 * The events are those of this day alone, already picked out by CalendarView.
 */
type DayProps = { day: Date; events: readonly CommunityEvent[] }
type DayCellProps = DayProps & {
  isToday: boolean
  isInMonth: boolean
  isSelected: boolean
  onSelect: () => void
}

/**
 * Days of the neighbouring months are dimmed but can still be clicked, which selects them without
 * turning the page. The hidden weekday and month give screen readers the full date, where others
 * see just the number.
 */
function DayCell({ day, events, isToday, isInMonth, isSelected, onSelect }: DayCellProps) {
  // Zero or negative when all titles fit, and then the line is left out: 1 event gives -1.
  const more = events.length - TITLES_IN_A_CELL
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      aria-current={isToday ? 'date' : undefined}
      onClick={onSelect}
      className={cn(
        'relative flex min-h-16 min-w-0 flex-col gap-0.5 rounded-sm p-0.5 text-start text-[0.625rem] leading-3.5 sm:min-h-21 sm:p-1 sm:text-2xs',
        isInMonth ? 'bg-surface' : 'text-ink-faint',
        isSelected && 'inset-ring-2 inset-ring-gold',
      )}
    >
      <span className={cn('px-1 pt-0.5 font-semibold text-xs', isToday && 'text-gold')}>
        <span className="sr-only">{format(day, 'EEEE, MMMM')} </span>
        {day.getDate()}
      </span>
      {events.slice(0, TITLES_IN_A_CELL).map(({ id, title }) => (
        <span
          key={id}
          title={title}
          className="w-full truncate rounded-[4px] bg-gold/16 px-0.5 text-gold-light"
        >
          {title}
        </span>
      ))}
      {more > 0 && <span className="whitespace-nowrap text-ink-soft">+{more} more</span>}
    </button>
  )
}

/**
 * Shows the events in full, including those a cell only counted. An empty day gets a sentence, so
 * that clicking it still has a visible result.
 */
function DayList({ day, events }: DayProps) {
  return (
    <Section title={format(day, 'EEEE, MMM d, yyyy')}>
      {events.length === 0 && <p className="text-ink-soft">No events on this day.</p>}
      <div className="grid grid-cols-1 gap-2.5">
        {events.map((event) => (
          <EventCard key={event.id} event={event} compact />
        ))}
      </div>
    </Section>
  )
}
