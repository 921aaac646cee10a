import { type JsonRecord, pickText, textFields } from '../../lenient-readers'
import { expansionFact } from '../rows'

export type CatalogueCard = {
  card_id: string
  language: string
  set_id: string
  set_name: string | null
  number: string | null
  name: string
}

export type Match = {
  holvaneCardId: string | null
  confidence: 'existing' | 'set_number' | 'name_number' | 'low'
}

/**
 * Finds the card in our catalogue that matches a provider's card. The first step with exactly one match
 * decides, since a wrong link would give a card the price of another. Existing links are kept.
 */
export function matchToHolvane(
  card: JsonRecord,
  storedLink: string | null | undefined,
  catalogue: CatalogueCard[],
): Match {
  if (storedLink) return { holvaneCardId: storedLink, confidence: 'existing' }

  const { name, number, printed_number } = textFields(card, 'name', 'number', 'printed_number')
  const [setId, setName] = [expansionFact(card, 'id'), expansionFact(card, 'name')]
  const language = pickText(card.language_code, card.language)?.toLowerCase().startsWith('ja') ? 'jp' : 'en'
  const steps: [Match['confidence'], (row: CatalogueCard) => boolean][] = [
    ['set_number', (row) => row.language === language && same(row.set_id, setId) && same(row.number, number)],
    [
      'set_number',
      (row) =>
        row.language === language &&
        same(row.set_name, setName) &&
        same(row.number, printed_number || number),
    ],
    // The name must fit, too, since the provider gives the oldest Japanese cards the number of the Pokémon.
    [
      'name_number',
      (row) =>
        same(row.set_name, setName) &&
        same(withoutZeros(row.number), withoutZeros(number)) &&
        same(row.name.toLowerCase(), name?.toLowerCase()),
    ],
  ]
  for (const [confidence, fits] of steps) {
    const [hit, rival] = catalogue.filter(fits)
    if (hit && !rival) return { holvaneCardId: hit.card_id, confidence }
  }
  return { holvaneCardId: null, confidence: 'low' }
}

/** In our catalogue, most Japanese numbers have leading zeros, which the provider leaves out. */
const withoutZeros = (number: string | null | undefined) => number?.replace(/^0+/, '') ?? null

/** Compares two values. Missing values never match. */
const same = (ours: string | null, theirs: string | null | undefined) => Boolean(theirs) && ours === theirs
