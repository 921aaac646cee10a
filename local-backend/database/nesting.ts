const MAX_DEPTH = 500

/**
 * Refuses JSON that Postgres could not get through. JavaScript's stack ends before the limit that Postgres watches,
 * and a statement that runs into that end leaves the embedded database of no use to anybody: one request could stop
 * the whole site.
 */
export function requireShallow(text: string): string {
  let depth = 0
  let isQuoted = false
  for (let i = 0; i < text.length; i++) {
    const character = text[i]
    if (character === '"') isQuoted = !isQuoted
    else if (isQuoted) i += character === '\\' ? 1 : 0
    else if (character === '[' || character === '{') depth++
    else if (character === ']' || character === '}') depth--
    if (depth > MAX_DEPTH) throw Object.assign(new Error('stack depth limit exceeded'), { code: '54001' })
  }
  return text
}
