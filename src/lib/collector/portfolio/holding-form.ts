/*
 * Converts between the text typed in a holding dialog and the values that are sent.
 */
import { roundToCents } from './figures'
import { type HoldingCondition, MAX_QUANTITY } from './holding-terms'

/** The fields that every dialog for holdings has, as typed. */
export type HoldingForm = {
  quantity: string
  condition: HoldingCondition
  costBasisPhp: string
  acquiredAt: string
  notes: string
}

export const NEW_HOLDING: HoldingForm = {
  quantity: '1',
  condition: 'NM',
  costBasisPhp: '',
  acquiredAt: '',
  notes: '',
}

/**
 * Truncates and clamps: "2.9" gives 2, while "abc", "0" and "-3" all give 1.
 */
export const readQuantity = (text: string) =>
  Math.min(Math.max(Math.trunc(Number(text)) || 1, 1), MAX_QUANTITY)

/**
 * Blank means an unknown cost and gives null; "0" stays a real cost of zero.
 */
export const readPesos = (text: string) => (text.trim() === '' ? null : Number(text))

export const toPesoText = (amount: number | null | undefined) =>
  amount == null ? '' : String(roundToCents(amount))

/**
 * Blank dates and notes become null, which clears them in an update.
 */
export const readHoldingForm = (form: HoldingForm) => ({
  quantity: readQuantity(form.quantity),
  condition: form.condition,
  costBasisPhp: readPesos(form.costBasisPhp),
  acquiredAt: form.acquiredAt || null,
  notes: form.notes.trim() || null,
})
