import { eachDayOfInterval, endOfMonth, endOfWeek, isSameDay, startOfMonth, startOfWeek } from 'date-fns'
import { manilaDay } from '@/lib/base/manila-time'
import { MINUTE } from '@/lib/base/time-units'

/** Returns the day in Manila as midnight in the browser's time zone, which the date library uses. */
export const calendarDay = (time: string | number) => new Date(`${manilaDay(time)}T00:00`)

/** Returns the days of the month's calendar, which has whole weeks from Sunday to Saturday. */
export const daysOfMonthGrid = (cursor: Date) =>
  eachDayOfInterval({ start: startOfWeek(startOfMonth(cursor)), end: endOfWeek(endOfMonth(cursor)) })

export const eventsOn = <Row extends { starts_at: string }>(day: Date, events: readonly Row[]) =>
  events.filter((event) => isSameDay(calendarDay(event.starts_at), day))

const WINDOW = 5 * MINUTE

/**
 * Returns the time from which events count as upcoming. It is rounded, so that reopening a page uses the
 * cached data.
 */
export const cutOffAt = (now: number) => new Date(Math.floor(now / WINDOW) * WINDOW).toISOString()
