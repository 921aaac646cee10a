type TilePlace = { source_url: string; rarity_section: string; yuyutei_variant_index: number | null }
type Mapping = TilePlace & { id: string; base_card_code: string; holvane_card_id: string }

/**
 * Returns a key that stays the same when a sync saves the tile again. It includes the card's code, since the
 * page at `source_url` lists many cards.
 */
export function tileKey(cardCode: string, tile: TilePlace): string {
  return [cardCode.toUpperCase(), tile.source_url, tile.rarity_section, tile.yuyutei_variant_index ?? 1].join(
    '|',
  )
}

/** Adds the printing that each tile's price is for: the base card, unless staff have mapped another one. */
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
