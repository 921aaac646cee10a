const MAX_DEPTH = 100
const MAX_VALUES = 50_000
/** As much as a whole request may contain, since photos are sent as text. */
const MAX_CHARACTERS = 128 * 1024 * 1024

/**
 * Whether a schema can validate this input quickly. The wire format sends an object once and refers to it
 * from then on, so a few bytes may expand to billions of values, or to an object that contains itself.
 */
export function isBounded(input: unknown): boolean {
  let values = 0
  let characters = 0
  const isWithin = (value: unknown, depth: number): boolean => {
    values++
    if (typeof value === 'string') characters += value.length
    if (values > MAX_VALUES || characters > MAX_CHARACTERS || depth > MAX_DEPTH) return false
    if (typeof value !== 'object' || value === null || ArrayBuffer.isView(value)) return true
    return Object.values(value).every((part) => isWithin(part, depth + 1))
  }
  return isWithin(input, 0)
}
