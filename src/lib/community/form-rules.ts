import { z } from 'zod'
import { parseInput } from '@/lib/base/parse-input'
import { MAX_PRICE } from '@/lib/listings/listing-price'

/** Returns the form's validated values. If a rule fails, throws an error with its message, for a toast. */
export const checkForm = <Schema extends z.ZodType>(
  schema: Schema,
  form: z.input<Schema>,
): z.output<Schema> => parseInput(schema)(form)

/** Rule for a field that may stay empty, and is then saved as `null`. */
export const orEmpty = <Value>(rule: z.ZodType<Value, string>) =>
  z
    .string()
    .trim()
    .transform((text) => text || null)
    .pipe(rule.nullable())

/** Rule for a text of at most this length; `label` names the field in the error message. */
export const textUpTo = (label: string, longest: number) =>
  z.string().max(longest, `${label} can have at most ${longest.toLocaleString('en-PH')} characters`)

/** Rule for a typed amount in pesos. An empty field counts as 0. */
export function pesos(label: string, least = 0) {
  const message = `${label} must be between ₱${least} and ₱100,000,000`
  return z.string().transform(Number).pipe(z.number(message).min(least, message).max(MAX_PRICE, message))
}

/** Rule for a web link. Others will click on it, so "javascript:" and the like are rejected. */
export const httpUrl = (message: string) =>
  z
    .string()
    .trim()
    .max(2000, message)
    .regex(/^https?:\/\/\S+$/i, message)
    .pipe(z.url(message))
