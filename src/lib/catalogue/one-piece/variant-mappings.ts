type TilePlace = { source_url: string; rarity_section: string; yuyutei_variant_index: number | null }
type Mapping = TilePlace & { id: string; base_card_code: string; holvane_card_id: string }

/**
 * Returns a key that a tile keeps when a sync saves it again. It includes the code, since a `source_url`
 * lists many cards.
 */
export function tileKey(cardCode: string, tile: TilePlace): string {
  return [cardCode.toUpperCase(), tile.source_url, tile.rarity_section, tile.yuyutei_variant_index ?? 1].join(
    '|',
  )
}

/** Adds to each tile the printing that it prices: the base card, unless staff have mapped another. */
export function applyMappingsToRows<Tile extends TilePlace & { card_id: string }>(
  tiles: readonly Tile[],
  mappings: readonly Mapping[],
) {
  const byTile = new Map(mappings.map((mapping) => [tileKey(mapping.base_card_code, mapping), mapping]))
  return tiles.map((tile) => {
    const mapping = byTile.get(tileKey(tile.card_id, tile))
    return {
      ...tile,
      effective_card_id: (mapping?.holvane_card_id || tile.card_id).toUpperCase(),
      mapping_id: mapping?.id ?? null,
      is_unmapped: !mapping,
    }
  })
}
