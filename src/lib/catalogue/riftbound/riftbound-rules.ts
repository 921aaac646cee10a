import type { Json } from '@/lib/backend/database-types'
import { readTexts } from '@/lib/catalogue/card-database/printings'

/** Returns the lines of a card's rules, which the provider sends as a list, as JSON or as plain text. */
export function parseRules(rules: Json): string[] {
  const lines = typeof rules === 'string' ? (readJsonList(rules) ?? rules.split('\n')) : rules
  return readTexts(lines) ?? []
}

function readJsonList(text: string): Json[] | null {
  try {
    return text.trim().startsWith('[') ? JSON.parse(text) : null
  } catch {
    // This is plain text after all: rules may start with a keyword in brackets.
    return null
  }
}
