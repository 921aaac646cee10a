import { normalizeCode } from '@/lib/decks/lookup/card-code-key'
import type { CardOverrideInput } from '@/lib/decks/lookup/card-overrides'
import type { DozadCardRow } from '@/lib/dozad-cards'
import type { CardReading } from '@/lib/providers/catalogue-imports/one-piece/card-photo.server'

const TEXT_FIELDS = [
  'code',
  'name',
  'set',
  'type',
  'color',
  'rarity',
  'effect',
  'imageUrl',
  'traits',
] as const
const HIGHEST = { cost: 20, power: 50_000, counter: 10_000 }

type NumberField = keyof typeof HIGHEST
export type DraftField = (typeof TEXT_FIELDS)[number] | NumberField

const NUMBER_FIELDS = Object.keys(HIGHEST) as NumberField[]

/** A card as typed into a form. Missing values are empty strings. */
export type CardDraft = Record<DraftField, string>

export function toDraft(values: Partial<Record<DraftField, string | number | null>>): CardDraft {
  const fields = [...TEXT_FIELDS, ...NUMBER_FIELDS].map((field) => [field, String(values[field] ?? '')])
  return Object.fromEntries(fields)
}

export function draftFromRow(row: DozadCardRow): CardDraft {
  return toDraft({ ...row, set: row.set_code, imageUrl: row.image_url, traits: row.traits.join(', ') })
}

/**
 * Fills the form with what was read from a photo. If the code or name is unreadable, keeps the earlier one.
 */
export function draftFromReading(reading: CardReading, earlier: CardDraft | null): CardDraft {
  return toDraft({ ...reading, code: reading.cardCode ?? earlier?.code, name: reading.name ?? earlier?.name })
}

export function findNumberErrors(draft: CardDraft): Partial<Record<DraftField, string>> {
  const isWrong = (field: NumberField) =>
    !/^\d*$/.test(draft[field].trim()) || Number(draft[field]) > HIGHEST[field]
  return Object.fromEntries(
    NUMBER_FIELDS.filter(isWrong).map((field) => [
      field,
      `A whole number from 0 to ${HIGHEST[field].toLocaleString('en')}`,
    ]),
  )
}

export function readDraft(draft: CardDraft): Required<CardOverrideInput> {
  const readNumber = (field: NumberField) => (draft[field].trim() ? Number(draft[field]) : null)
  return {
    code: normalizeCode(draft.code) ?? '',
    name: draft.name.trim(),
    set: draft.set || null,
    type: draft.type || null,
    color: draft.color || null,
    rarity: draft.rarity || null,
    cost: readNumber('cost'),
    power: readNumber('power'),
    counter: readNumber('counter'),
    effect: draft.effect || null,
    imageUrl: draft.imageUrl || null,
  }
}
