import type { z } from 'zod'
import { wordIssue } from './plain-message'

/** A refusal ends in a toast, and the framework would word it as the JSON of all its issues. */
export function parseInput<Schema extends z.ZodType>(schema: Schema) {
  return (input: z.input<Schema>): z.output<Schema> => {
    const result = schema.safeParse(input)
    if (!result.success) throw new Error(wordIssue(result.error.issues[0]!))
    return result.data
  }
}
