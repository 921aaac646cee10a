import { parseCommaList, readChoice, readText } from './search-values'

/**
 * Validates the search parameters of routes that open with any URL: a value that breaks its rule counts as
 * absent, and the page uses its default.
 *
 *     validateSearch: lenientSearch({ q: lenient.truncateText(120), sort: lenient.oneOf(SORTS) })
 */
export function lenientSearch<Rules extends Record<string, (value: unknown) => unknown>>(rules: Rules) {
  return (search: Record<string, unknown>) =>
    Object.fromEntries(Object.entries(rules).map(([key, rule]) => [key, rule(search[key])])) as {
      [Key in keyof Rules]?: Exclude<ReturnType<Rules[Key]>, undefined>
    }
}

export const lenient = {
  /** Longer text is dropped. */
  text:
    (max = Infinity) =>
    (value: unknown) => {
      const text = readText(value)
      return text && text.length <= max ? text : undefined
    },

  truncateText: (max: number) => (value: unknown) => readText(value)?.slice(0, max),

  oneOf:
    <const Choice extends string>(choices: readonly Choice[]) =>
    (value: unknown) =>
      readChoice(value, choices),

  /** Several values, returned as comma-separated text. */
  commaList: () => (value: unknown) => parseCommaList(value).join(',') || undefined,
}
