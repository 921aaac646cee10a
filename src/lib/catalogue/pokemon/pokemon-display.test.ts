/*
 * Pins the shown name of a card: for a Japanese one, the English name, a slash and the stored
 * name; for an English one, the stored name alone.
 */
import { expect, test } from 'vitest'
import { deriveEnglishAlias, formatPokemonDisplayName } from './pokemon-display'

test.each([
  ['リザードンVMAX', 'jp', ['', 'Charizard'], 'Charizard VMAX / リザードンVMAX'],
  ['リザードンex', 'jp', ['Charizard EX'], 'Charizard EX / リザードンex'],
  ['ミュウツー VSTAR', 'jp', [], 'Mewtwo VSTAR / ミュウツー VSTAR'],
  ['ロケット団のミュウツーex', 'jp', null, 'Mewtwo ex / ロケット団のミュウツーex'],
  ['メガリザードンXex', 'jp', [], 'Mega Charizard X ex / メガリザードンXex'],
  // Yanmega is no Mega Evolution of Yanma.
  ['メガヤンマex', 'jp', [], 'Yanmega ex / メガヤンマex'],
  ['Pikachuu', 'jp', [], 'Pikachu / Pikachuu'],
  ['博士の研究', 'jp', [], '博士の研究'],
  ['Mew V', 'en', ['Other'], 'Mew V'],
  [null, 'jp', null, ''],
])('%s in %s with the aliases %j is shown as "%s"', (name, language, search_aliases, shown) => {
  // The empty alias is skipped, and "Charizard" gains the VMAX of the stored name. Without any
  // English name, the stored one stands alone.
  expect(formatPokemonDisplayName({ name, language, search_aliases })).toBe(shown)
})

test('a Japanese Mega Evolution has the whole English name', () => {
  expect(deriveEnglishAlias('メガルカリオex')).toBe('Mega Lucario ex')
})
