import { expect, test } from 'vitest'
import { suggestVariantForTile } from './variant-suggestion'

test.each([
  ['SR', 1, null, ['', '_P1', '_P2'], '', 0.95],
  ['SR', 1, null, ['_P1'], '_P1', 0.75],
  ['P-SR', 2, null, ['', '_P1'], '_P1', 0.75],
  ['SP', 2, null, ['_P3', '_P1', '', '_P2'], '_P2', 0.5],
  ['TR', 7, 'ルフィ(SP)', ['_P3', '_P1', '_P2'], '_P3', 0.65],
  ['P-SEC', 1, null, [''], '', 0.4],
])(
  'the suggestion for %s #%i (%s) among the suffixes %j',
  (rarity_section, yuyutei_variant_index, card_name_jp, suffixes, suffix, confidence) => {
    const tile = { rarity_section, yuyutei_variant_index, card_name_jp }
    const variants = suffixes.map((one) => ({ code: `OP01-001${one}` }))
    expect(suggestVariantForTile(tile, variants, 'OP01-001')).toEqual({
      holvane_card_id: `OP01-001${suffix}`,
      confidence,
    })
  },
)
