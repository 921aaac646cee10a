import { readCardCode } from '@/lib/catalogue/cards/card-code'

/**
 * Returns the key under which a card's corrections and missing-card entries are saved: OP01-016 for "op01
 * 016". Other prints keep their suffix.
 */
export function normalizeCode(code: string | null | undefined): string | null {
  const tidied = code?.trim().toUpperCase().replace(/\s+/g, '-') || null
  const [, printed, suffix = ''] = /^((?:[A-Z]{2,4}-?\d{1,2}|P)-\d{1,4})(_.+)?$/.exec(tidied ?? '') ?? []
  return printed ? `${readCardCode(printed) ?? printed}${suffix}` : tidied
}
