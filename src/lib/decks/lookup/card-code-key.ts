/** The key of a correction and of a report entry. Unlike the other two normalisers it only tidies what was typed. */
export function normalizeCode(code: string | null | undefined): string | null {
  return code?.trim().toUpperCase().replace(/\s+/g, '-') || null
}
