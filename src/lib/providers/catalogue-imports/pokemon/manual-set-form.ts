import { failureMessage } from '@/lib/base/message-of'
import type { ManualSet } from './pokemon-schemas'

export const EMPTY_MANUAL_SET = {
  setId: '',
  setName: '',
  series: '',
  releaseDate: '',
  sourceUrl: '',
  cardsJson: '',
}

export type ManualSetForm = typeof EMPTY_MANUAL_SET

/** Trims the fields and parses the cards. Throws unless they are a JSON array. */
export function readManualSetForm(form: ManualSetForm): ManualSet {
  return {
    setId: form.setId.trim(),
    setName: form.setName.trim(),
    series: form.series.trim() || undefined,
    releaseDate: form.releaseDate.trim() || undefined,
    sourceUrl: form.sourceUrl.trim() || undefined,
    cards: form.cardsJson.trim() ? parseCards(form.cardsJson) : undefined,
  }
}

function parseCards(text: string) {
  try {
    const cards: unknown = JSON.parse(text)
    if (!Array.isArray(cards)) throw new Error('cards JSON must be an array')
    return cards
  } catch (error) {
    throw new Error(`Invalid cards JSON: ${failureMessage(error, 'parse error')}`)
  }
}
