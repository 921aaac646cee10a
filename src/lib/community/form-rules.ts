import { z } from 'zod'
import { parseInput } from '@/lib/base/parse-input'
import { MAX_PRICE } from '@/lib/listings/listing-price'

/** The form's checked values. Throws the message of the first rule that fails, for a toast. */
export const checkForm = <Schema extends z.ZodType>(
  schema: Schema,
  form: z.input<Schema>,
): z.output<Schema> => parseInput(schema)(form)

/** A field that may stay empty, and is stored as null then. */
export const orEmpty = <Value>(rule: z.ZodType<Value, string>) =>
  z
    .string()
    .trim()
    .transform((text) => text || null)
    .pipe(rule.nullable())

/** Text of at most this length; `label` names the field in the refusal. */
export const textUpTo = (label: string, longest: number) =>
  z.string().max(longest, `${label} can have at most ${longest.toLocaleString('en-PH')} characters`)

/** Typed pesos. An empty field counts as 0. */
export function pesos(label: string, least = 0) {
  const message = `${label} must be between ₱${least} and ₱100,000,000`
  return z.string().transform(Number).pipe(z.number(message).min(least, message).max(MAX_PRICE, message))
}

/** Others will click on it, so "javascript:" and its like are no addresses. */
export const webAddress = (message: string) =>
  z
    .string()
    .trim()
    .max(2000, message)
    .refine((text) => /^https?:\/\/\S+$/i.test(text) && URL.canParse(text), message)
