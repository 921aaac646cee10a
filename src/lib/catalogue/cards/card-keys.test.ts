import { expect, test } from 'vitest'
import { deriveCardKey, getPlayableBaseCode } from './card-keys'

test.each([
  [{ set_code: 'OP01', card_number: '001' }, 'op01-001'],
  [{ set_name: 'Base Set', card_number: '4/102' }, 'base set-4-102'],
  [{ set_code: 'SV3PT5', set_name: '151', card_number: '199/165' }, 'sv3pt5-199-165'],
  [{ set_code: 'OP01', title: 'Monkey.D.Luffy' }, 'monkey-d-luffy'],
  [{ set_code: '', set_name: 'Base Set', card_number: '4', title: 'Pikachu' }, 'pikachu'],
  [{ title: 'Charizard ex (Full Art)' }, 'charizard-ex-full-art'],
  [{ title: '★ ★' }, ''],
  [{}, ''],
])('%j has the key "%s"', (card, key) => {
  expect(deriveCardKey(card)).toBe(key)
})

test.each([
  ['op01-001_p1', 'OP01-001'],
  ['op01 001', 'OP01-001'],
  [' ST10-005_SP ', 'ST10-005'],
  ['PRB01-001_ALT ART', 'PRB01-001'],
  ['OP01-001_', 'OP01-001_'],
  ['p-001', 'P-001'],
  ['OP01-001-X', 'OP01-001-X'],
  ['abcde01-001_p1', 'ABCDE01-001_P1'],
  [null, ''],
])('%j plays as "%s"', (code, base) => {
  expect(getPlayableBaseCode(code)).toBe(base)
})
