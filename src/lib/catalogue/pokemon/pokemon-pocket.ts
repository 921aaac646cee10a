type PocketRow = Partial<
  Record<'expansion_id' | 'name' | 'expansion_name' | 'series' | 'expansion_series', string | null>
>

/** Whether a set or a card belongs to the digital game Pocket, whose cards can't be bought. */
export function isPocketExpansion(row: PocketRow | null | undefined): boolean {
  if (!row) return false
  const names = [row.name, row.expansion_name, row.series, row.expansion_series]
  return /^tcgp(-|$)/i.test(row.expansion_id ?? '') || names.some((name) => /\bpocket\b/i.test(name ?? ''))
}
