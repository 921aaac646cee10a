/*
 * Turns the text of the event form into database columns. Rules for single fields trim and convert
 * the text, reading dates as Manila time and writing them in UTC; two rules for the whole form
 * then compare the converted times with each other and with the clock.
 */
import { z } from 'zod'
import { readDateField } from '@/lib/base/manila-time'
import { checkForm, orEmpty } from '@/lib/community/form-rules'
import { MAX_PRICE } from '@/lib/listings/listing-price'

export const EMPTY_EVENT = {
  title: '',
  event_type: 'tournament',
  region: 'NCR',
  city: '',
  venue: '',
  starts_at: '',
  ends_at: '',
  external_url: '',
  entry_fee: '',
  description: '',
}

/** Rule for a date field. Checks the year, because the browser allows any number of digits. */
const fieldTime = z
  .string()
  .regex(/^2\d{3}-/, 'Check the year of the date')
  .transform((text) => readDateField(text).toISOString())

/**
 * An empty start is caught before `fieldTime`, so it gets its own message. Comparing `ends_at` and
 * `starts_at` as text works because both come from `toISOString` and have the same length and time
 * zone. A fee that isn't a number becomes NaN, which fails the comparison with `MAX_PRICE`.
 */
const eventSchema = z
  .object({
    title: z.string().trim().min(1, 'Title is required'),
    starts_at: z.string().min(1, 'Start date/time is required').pipe(fieldTime),
    ends_at: orEmpty(fieldTime),
    event_type: z.string(),
    region: z.string(),
    city: orEmpty(z.string()),
    venue: orEmpty(z.string()),
    external_url: orEmpty(z.string()),
    entry_fee: orEmpty(
      z
        .string()
        .transform(Number)
        .refine((fee) => Math.abs(fee) <= MAX_PRICE, 'Check the entry fee'),
    ),
    description: orEmpty(z.string()),
  })
  .refine(({ starts_at, ends_at }) => !ends_at || ends_at >= starts_at, 'The event must end after it starts.')
  .refine(
    ({ starts_at }) => Date.parse(starts_at) > Date.now(),
    'This start has passed, and only upcoming events are shown.',
  )

/** Returns the columns of the event. Throws the form's first error. */
export const checkEvent = (form: typeof EMPTY_EVENT) => checkForm(eventSchema, form)
