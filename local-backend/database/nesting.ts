const MAX_DEPTH = 500

/**
 * Throws if JSON is nested too deeply for the embedded Postgres. JavaScript's stack overflows before Postgres
 * reaches its own limit, and that breaks the embedded database for everybody: one request could stop the
 * whole site.
 */
export function requireShallow(text: string): string {
  let depth = 0
  for (let i = 0; i < text.length; i++) {
    const character = text[i]
    if (character === '"') {
      const start = i + 1
      for (i = start; i < text.length && text[i] !== '"'; i++) if (text[i] === '\\') i++
      // Postgres also parses JSON inside strings: elements of an array, or text that the statement casts.
      if (i - start > MAX_DEPTH) requireShallow(unquote(text.slice(start, i)))
    } else if (character === '[' || character === '{') depth++
    else if (character === ']' || character === '}') depth--
    if (depth > MAX_DEPTH) throw Object.assign(new Error('stack depth limit exceeded'), { code: '54001' })
  }
  return text
}

function unquote(quoted: string): string {
  return quoted.replaceAll(/\\(?:u([\da-f]{4})|(.))/gis, (_, code?: string, character?: string) =>
    code ? String.fromCharCode(Number.parseInt(code, 16)) : character!,
  )
}
