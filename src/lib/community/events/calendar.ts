import { eachDayOfInterval, endOfMonth, endOfWeek, isSameDay, startOfMonth, startOfWeek } from 'date-fns'
import { manilaDay } from '@/lib/base/manila-time'
import { MINUTE } from '@/lib/base/time-units'

/** The day that it is in Manila at this time, as the calendar's functions take it: midnight by the browser's clock. */
export const calendarDay = (time: string | number) => new Date(`${manilaDay(time)}T00:00`)

/** Whole weeks, from the Sunday on or before the month's first day. */
export const daysOfMonthGrid = (cursor: Date) =>
  eachDayOfInterval({ start: startOfWeek(startOfMonth(cursor)), end: endOfWeek(endOfMonth(cursor)) })

export const eventsOn = <Row extends { starts_at: string }>(day: Date, events: readonly Row[]) =>
  events.filter((event) => isSameDay(calendarDay(event.starts_at), day))

const WINDOW = 5 * MINUTE

/** From when events count as upcoming. It moves in steps, so that a page that opens again finds its cache. */
export const cutOffAt = (now: number) => new Date(Math.floor(now / WINDOW) * WINDOW).toISOString()
