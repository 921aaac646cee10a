import type { Json } from '@/lib/backend/database-types'
import { readTexts } from '@/lib/catalogue/card-database/printings'

/** The lines of a card's rules, which the provider has sent as a list, as the JSON text of one, and as plain text. */
export function parseRules(rules: Json): string[] {
  const lines = typeof rules === 'string' ? (readJsonList(rules) ?? rules.split('\n')) : rules
  return readTexts(lines) ?? []
}

function readJsonList(text: string): Json[] | null {
  try {
    return text.trim().startsWith('[') ? JSON.parse(text) : null
  } catch {
    // Rules also start with a keyword in brackets.
    return null
  }
}
