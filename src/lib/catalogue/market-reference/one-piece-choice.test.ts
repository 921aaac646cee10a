/*
 * Runs a table of card codes and variant keys through parsing and then choosing, and checks which
 * tile's section and price come out, or that both are null. A second table checks under which base
 * code the prices of a requested code are listed.
 */
import { expect, test } from 'vitest'
import { chooseOnePiecePrice, parseOnePieceCode } from './one-piece-choice'

const tile = (rarity_section: string, yuyutei_variant_index: number, price_jpy: number) => ({
  card_name_jp: 'シャンクス',
  rarity_section,
  yuyutei_variant_index,
  price_jpy,
})

const shanks = { name: 'Shanks', rarity: 'SEC' }
/**
 * Sorted by variant index, as the chooser expects. Each price occurs once, so the amount alone
 * tells which of two tiles in the same section was chosen.
 */
const tiles = [tile('SEC', 1, 980), tile('P-SEC', 1, 7980), tile('SEC', 2, 1480), tile('P-SEC', 2, 148000)]
const noParallel = [tile('SR', 1, 380)]
const unlisted = [tile('SR', 1, 380), tile('R', 1, 50)]

test.each([
  ['the plain print of the card’s rarity', 'OP01-120', shanks, tiles, null, 'SEC', 980],
  ['the tile that a variant key names', 'OP01-120', shanks, tiles, 'p-sec|2', 'P-SEC', 148000],
  ['a variant key before the suffix of the code', 'OP01-120_SEC', shanks, tiles, 'SEC|1', 'SEC', 980],
  ['the first parallel for a bare suffix', 'OP01-120_SEC', shanks, tiles, null, 'P-SEC', 7980],
  ['the plain print for a bare suffix without parallels', 'OP01-120_SR', shanks, noParallel, null, 'SR', 380],
  ['exactly the section of a suffix with an index', 'OP01-120_SEC_2', shanks, tiles, null, 'SEC', 1480],
  ['a print for codes in any case, with blanks', 'op01- 120_p-sec_2', shanks, tiles, null, 'P-SEC', 148000],
  ['the only section for a card of unknown rarity', 'OP01-120', null, noParallel, null, 'SR', 380],
  ['nothing when an unknown rarity leaves a choice', 'OP01-120', null, unlisted, null, null, null],
  ['no special print for the plain card', 'OP01-120', null, [tile('SP', 1, 30_000)], null, null, null],
  ['nothing when the shop lists another rarity', 'OP01-120', shanks, unlisted, null, null, null],
  ['nothing for a section without an index', 'OP01-120', shanks, tiles, 'SEC', null, null],
])('chooses %s', (_, cardId, card, listed, variantKey, variant, source_amount) => {
  const choice = chooseOnePiecePrice(parseOnePieceCode(cardId), card, listed, variantKey)
  // Without a card the name comes from a tile, even if no tile is chosen. `replace` removes just
  // the first blank, which is enough here: "op01- 120_p-sec_2" becomes OP01-120_P-SEC_2.
  expect(choice).toMatchObject({
    card_name: card?.name ?? 'シャンクス',
    card_code: cardId.toUpperCase().replace(' ', ''),
    variant,
    source_amount,
  })
})

test.each([
  ['P-001', 'P-001'],
  ['op01 016', 'OP01-016'],
  ['OP01-120_P1', 'OP01-120_P1'],
  ['ST10-005_P-SR_2', 'ST10-005'],
])('the prices of %s are listed under %s', (cardId, baseCode) => {
  // P1 contains a digit, so it doesn't parse as a section and stays in the base code, while P-SR_2
  // is split off.
  expect(parseOnePieceCode(cardId).baseCode).toBe(baseCode)
})
