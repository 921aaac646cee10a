import { parseCommaList, readFlag, readNumber } from './search-values'

/**
 * Validates the search parameters of routes that refuse invalid values instead of ignoring them: the nearest
 * error screen shows, and the server sends it with status 400. Every key may be absent.
 *
 *     validateSearch: strictSearch({ q: strict.text({ max: 120 }), tab: strict.oneOf(['sets', 'search']) })
 */
export function strictSearch<Rules extends Record<string, Rule<unknown>>>(rules: Rules) {
  return (search: Record<string, unknown>) =>
    Object.fromEntries(
      Object.entries(rules).map(([key, rule]) => {
        const value = search[key] === undefined ? undefined : rule(search[key])
        if (value === REFUSED) throw new Error(`This address has an invalid value for "${key}".`)
        return [key, value]
      }),
    ) as { [Key in keyof Rules]?: Exclude<ReturnType<Rules[Key]>, typeof REFUSED | undefined> }
}

const REFUSED = Symbol()

/** Validates a value that is present: text from a URL, or a typed value from a link made by the app. */
type Rule<Value> = (value: unknown) => Value | undefined | typeof REFUSED

export const strict = {
  /** An empty text counts as absent, unless `keepsEmpty`. With a `min`, it is refused. */
  text:
    ({ min = 0, max = Infinity, keepsEmpty = false } = {}): Rule<string> =>
    (value) => {
      if (typeof value !== 'string' || value.length < min || value.length > max) return REFUSED
      return value || keepsEmpty ? value : undefined
    },

  number: (): Rule<number> => (value) => (value === '' ? undefined : (readNumber(value) ?? REFUSED)),

  /** `true`, unless the value is "false", "0" or empty. */
  flag: (): Rule<boolean> => readFlag,

  /** Only true and false pass. */
  boolean: (): Rule<boolean> => (value) =>
    String(value) === 'true' ? true : String(value) === 'false' ? false : REFUSED,

  oneOf:
    <const Choice extends string>(choices: readonly Choice[]): Rule<Choice> =>
    (value) =>
      choices.includes(value as Choice) ? (value as Choice) : REFUSED,

  /** Several values, returned as comma-separated text. */
  commaList: (): Rule<string> => (value) => parseCommaList(value).join(',') || undefined,
}
