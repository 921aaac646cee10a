import { HOUR } from './time-units'

/** Manila has no daylight saving time. */
const AHEAD_OF_UTC = 8 * HOUR

const toManilaClock = (time: string | number) =>
  new Date(new Date(time).getTime() + AHEAD_OF_UTC).toISOString()

/** "2026-12-26" */
export const manilaDay = (time: string | number) => toManilaClock(time).slice(0, 10)

/** "2026-12-26T10:48", the format of `datetime-local` inputs. */
export const toDateField = (timestamp: string) => toManilaClock(timestamp).slice(0, 16)

/**
 * Parses the value of a `datetime-local` input as Manila time. Returns an invalid date for any other text.
 */
export const readDateField = (text: string) => new Date(`${text}+08:00`)
