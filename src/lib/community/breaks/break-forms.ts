/*
 * Turns the text typed into two forms, the breaker application and the start of a break, into
 * database columns. An object of empty values gives each form its starting state and its type, and
 * a schema trims, checks and converts the text when `checkForm` runs it. Optional fields left
 * empty come out as `null`.
 */
import { z } from 'zod'
import { HOUR } from '@/lib/base/time-units'
import { checkForm, httpUrl, orEmpty, textUpTo } from '@/lib/community/form-rules'
import { PLATFORMS } from './break-terms'

/**
 * The forms hold the platform as a plain string, so the rule accepts a string and only then
 * narrows it to one of `PLATFORMS`.
 */
const platform = z.string().pipe(z.enum(PLATFORMS))

export const EMPTY_APPLICATION = {
  breaker_name: '',
  platform: 'facebook',
  profile_url: '',
  games: [] as string[],
  follower_count: '',
  sample_url: '',
  bio: '',
}

const BAD_COUNT = 'Enter the follower count as a whole number'

/**
 * Lengths are checked after trimming, so spaces can't fill up a short name or bio. An empty
 * follower count becomes `null` before `Number` could turn it into 0, while "12a" becomes NaN and
 * "1.5" isn't whole, so both fail with `BAD_COUNT`.
 */
const applicationSchema = z.object({
  breaker_name: z.string().trim().min(2, 'Breaker name is required').pipe(textUpTo('The name', 80)),
  platform,
  profile_url: httpUrl('Enter a valid live page or profile URL'),
  games: z.array(z.string()).min(1, 'Select at least one game'),
  follower_count: orEmpty(
    z.string().transform(Number).pipe(z.int(BAD_COUNT).min(0, BAD_COUNT).max(2e9, BAD_COUNT)),
  ),
  sample_url: orEmpty(httpUrl('Enter a valid sample URL')),
  bio: z.string().trim().min(20, 'Tell us a little more (20+ chars)').pipe(textUpTo('The bio', 500)),
})

/** Returns the columns of the application. Throws the form's first error. */
export const checkApplication = (form: typeof EMPTY_APPLICATION) => checkForm(applicationSchema, form)

export const EMPTY_BREAK = {
  title: '',
  platform: 'facebook',
  game: 'pokemon',
  stream_url: '',
  hours: '2',
  thumbnail_url: '',
  description: '',
}

const breakSchema = z.object({
  title: z.string().trim().min(3, 'Title required').pipe(textUpTo('The title', 120)),
  platform,
  game: z.string().min(1),
  stream_url: httpUrl('Enter a valid stream URL'),
  hours: z.string().transform(Number).pipe(z.int().positive()),
  thumbnail_url: orEmpty(httpUrl('Enter a valid thumbnail URL')),
  description: orEmpty(textUpTo('The description', 500)),
})

/** Returns the columns of a break that starts now. Throws the form's first error. */
export function checkBreak(form: typeof EMPTY_BREAK, now: number) {
  // `hours` is left out of the returned columns and only sets the end: with `now` at 0 and "2"
  // hours, `ends_at` is 02:00 UTC on 1 January 1970.
  const { hours, ...columns } = checkForm(breakSchema, form)
  return {
    ...columns,
    starts_at: new Date(now).toISOString(),
    ends_at: new Date(now + hours * HOUR).toISOString(),
  }
}
