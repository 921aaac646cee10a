import { readCardCode } from '@/lib/catalogue/cards/card-code'

/** The key of a correction and of a report entry: "op01 016" is OP01-016, and a further printing keeps its suffix. */
export function normalizeCode(code: string | null | undefined): string | null {
  const tidied = code?.trim().toUpperCase().replace(/\s+/g, '-') || null
  const [, printed, suffix = ''] = /^((?:[A-Z]{2,4}-?\d{1,2}|P)-\d{1,4})(_.+)?$/.exec(tidied ?? '') ?? []
  return printed ? `${readCardCode(printed) ?? printed}${suffix}` : tidied
}
