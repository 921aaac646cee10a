/*
 * Checks canonicalArchetype against a table of inputs and against its two-argument form. Each
 * table row pairs an input record with the fields it must produce, so the rows together fix how
 * codes, names, colour strings and aliases combine.
 */
import { expect, test } from 'vitest'
import { type ArchetypeInfo, type ArchetypeInput, canonicalArchetype } from './archetype'

// The first match wins for colours and hero. "Roronoa Zoro" under OP01-001 shows when an alias
// gives way: the alias "R Luffy" names another hero, so the label is built from the name.
test.each<[ArchetypeInput, Partial<ArchetypeInfo>]>([
  [
    { leaderCode: ' op05-001' },
    { key: 'OP05-001', label: 'RG Shanks', colors: 'RG', colorLabel: 'Red / Green', hero: 'Shanks' },
  ],
  [
    { leaderCode: 'OP05-001', colorString: 'Red' },
    { label: 'RG Shanks', colors: 'R', hero: '' },
  ],
  [
    { leaderCode: 'OP01-001', leaderName: 'Roronoa Zoro', colorString: 'Red' },
    { label: 'R Roronoa Zoro', colors: 'R', hero: 'Roronoa Zoro' },
  ],
  [{ leaderCode: 'ST01-001', leaderName: 'Monkey.D.Luffy' }, { label: 'R Luffy' }],
  [
    { leaderCode: 'OP05-001_P1', leaderName: 'Red Green Sabo' },
    { key: 'OP05-001_P1', label: 'RG Sabo' },
  ],
  [{ leaderName: 'Red Green Shanks' }, { key: 'NAME:RG:SHANKS', leaderCode: null }],
  [{ leaderCode: 'OP15-022' }, { label: 'OP15-022' }],
  [{ fallbackName: 'Purple' }, { key: 'UNKNOWN', label: 'Purple', colors: 'P' }],
  [
    { leaderCode: ' ', leaderName: ' ' },
    { key: 'UNKNOWN', label: 'Unknown', colors: '', hero: '' },
  ],
  [{ colorString: 'Red-Green' }, { colors: 'RG', label: 'Red / Green' }],
  [
    { leaderName: 'Red-Green Shanks' },
    { key: 'NAME:RED-GREEN_SHANKS', colors: '', hero: 'Red-green Shanks' },
  ],
  [{ colorString: 'Red red RGBU' }, { colors: 'RGBU' }],
  [{ leaderName: 'RGBU Shanks' }, { colors: '', hero: 'Rgbu Shanks' }],
  [{ leaderName: 'Red RG Shanks' }, { colors: 'R', hero: 'Rg Shanks' }],
  [{ leaderName: 'Monkey.D.Luffy', fallbackName: 'by Budget' }, { label: 'BY Monkey.d.luffy' }],
])('%j', (input, expected) => {
  // toMatchObject ignores fields that a row doesn't list, so a row states just what it is about.
  expect(canonicalArchetype(input)).toMatchObject(expected)
})

test('the second argument is the name for a code, and is ignored for a record', () => {
  expect(canonicalArchetype(null, 'U Nami').label).toBe('U Nami')
  // An empty record is still a record, so "U Nami" is never read and nothing is left to build a
  // label from.
  expect(canonicalArchetype({}, 'U Nami').label).toBe('Unknown')
})
