export type VariantSuggestion = { holvane_card_id: string; confidence: number }

type Tile = { rarity_section: string; yuyutei_variant_index: number; card_name_jp: string | null }

const SPECIAL_SECTION = /^(P-|SP$|TR$)/i
const SPECIAL_NAME = /parallel|alt|manga|wanted|sp/i

/**
 * Suggests which printing in our catalogue an unmapped tile shows. Only admins turn suggestions into mappings.
 */
export function suggestVariantForTile(
  tile: Tile,
  variants: readonly { code: string }[],
  baseCode: string,
): VariantSuggestion | null {
  const codes = variants.map((variant) => variant.code)
  const base = codes.find((code) => code.toUpperCase() === baseCode)
  const others = codes.filter((code) => code !== base).sort((a, b) => a.localeCompare(b))

  if (base && !SPECIAL_SECTION.test(tile.rarity_section)) return { holvane_card_id: base, confidence: 0.95 }
  const other = others[Math.min(Math.max(tile.yuyutei_variant_index, 1), others.length) - 1]
  if (!other) return base ? { holvane_card_id: base, confidence: 0.4 } : null
  if (others.length === 1) return { holvane_card_id: other, confidence: 0.75 }
  return { holvane_card_id: other, confidence: SPECIAL_NAME.test(tile.card_name_jp ?? '') ? 0.65 : 0.5 }
}
