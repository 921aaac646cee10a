import { HttpError } from '../http/responses.ts'

/** Reads a text from left to right, and throws at anything unexpected, with its position. */
export class Scanner {
  readonly text: string
  at = 0

  constructor(text: string) {
    this.text = text
  }

  get done(): boolean {
    return this.at >= this.text.length
  }

  /** Moves past this text if it comes next. */
  take(expected: string): boolean {
    const found = this.text.startsWith(expected, this.at)
    if (found) this.at += expected.length
    return found
  }

  /** Moves past a sticky pattern's match at this position, and returns the match. */
  match(pattern: RegExp): RegExpExecArray | null {
    pattern.lastIndex = this.at
    const found = pattern.exec(this.text)
    if (found) this.at = pattern.lastIndex
    return found
  }

  expect(expected: string) {
    if (!this.take(expected)) this.fail(`"${expected}"`)
  }

  fail(expected: string): never {
    const next = this.done ? 'end of input' : `"${this.text[this.at]}"`
    throw new HttpError(400, {
      code: 'PGRST100',
      message: `"failed to parse (${this.text})" (line 1, column ${this.at + 1})`,
      details: `unexpected ${next} expecting ${expected}`,
    })
  }
}

const QUOTED = /"((?:[^"\\]|\\.)*)"/suy
const BARE_NAME = /(?:[\p{L}\p{N}_$ ]|-(?!>))+/uy

export function readName(scanner: Scanner): string {
  const quoted = scanner.match(QUOTED)
  if (quoted) return unquote(quoted[1]!)
  return scanner.match(BARE_NAME)?.[0] ?? scanner.fail('a name')
}

export const unquote = (quoted: string) => quoted.replaceAll(/\\(.)/gsu, '$1')
