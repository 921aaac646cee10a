import type { z } from 'zod'
import { wordIssue } from './plain-message'

/**
 * Returns a validator for server functions. Its errors have a readable message, since a toast shows them. The
 * framework's own message would be the JSON of all issues.
 */
export function parseInput<Schema extends z.ZodType>(schema: Schema) {
  return (input: z.input<Schema>): z.output<Schema> => {
    const result = schema.safeParse(input)
    if (!result.success) throw new Error(wordIssue(result.error.issues[0]!))
    return result.data
  }
}
