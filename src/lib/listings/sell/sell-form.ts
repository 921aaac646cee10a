import { LANGUAGES } from '@/data/marketplace'
import { type MarketReference, REFERENCE_GAMES } from '@/lib/catalogue/market-reference/market-reference'
import type { PickedCard } from '@/lib/listings/card-picker/picked-card'
import type { PricingMode, UpdateMode } from '@/lib/listings/market-linked-pricing'
import { EMPTY_PREFS, type SellerPrefs } from '@/lib/listings/seller-prefs'
import type { TitleSuggestion } from '@/lib/listings/title-parser'
import type { SellPrefill } from './sell-prefill'

/** The fields that, once set by hand, keep their value whatever the title says later. */
export type HandSetField = 'category' | 'game' | 'language' | 'setName' | 'cardNumber' | 'rarity' | 'foilType'

/** The form of a new listing. Strings are the controls' values, empty if nothing was entered. */
export type SellForm = {
  category: string
  game: string
  title: string
  condition: string
  language: string
  description: string
  location: string
  quantity: string
  price: string

  /**
   * The official card, with the game that it belongs to, because it stays picked when the form's game
   * changes.
   */
  card: (PickedCard & { game: string }) | null
  setName: string
  cardNumber: string
  rarity: string
  foilType: string

  gradingCompany: string
  grade: string
  certNumber: string
  labelType: string
  slabCondition: string

  sealedProductType: string
  sealCondition: string

  /** The picked card's market reference, which counts only while the seller keeps it attached. */
  reference: MarketReference | null
  isReferenceAttached: boolean
  pricingMode: PricingMode
  percentage: number
  minFloor: string
  maxCeiling: string
  updateMode: UpdateMode

  terms: SellerPrefs
  /** Whether to save the terms as the seller's defaults when the listing is submitted. */
  isSavingTerms: boolean
  handSet: ReadonlySet<HandSetField>
  /** What the title has filled in so far. */
  fromTitle: TitleSuggestion
}

export const EMPTY_SELL_FORM: SellForm = {
  category: '',
  game: '',
  title: '',
  condition: 'near_mint',
  language: 'english',
  description: '',
  location: '',
  quantity: '1',
  price: '',
  card: null,
  setName: '',
  cardNumber: '',
  rarity: '',
  foilType: '',
  gradingCompany: '',
  grade: '',
  certNumber: '',
  labelType: '',
  slabCondition: '',
  sealedProductType: '',
  sealCondition: '',
  reference: null,
  isReferenceAttached: true,
  pricingMode: 'fixed',
  percentage: 95,
  minFloor: '',
  maxCeiling: '',
  updateMode: 'compute_on_edit',
  terms: EMPTY_PREFS,
  isSavingTerms: false,
  handSet: new Set(),
  fromTitle: {},
}

/** Whether the seller picks the item from our card databases, instead of writing a title. */
export function needsOfficialCard({ category, game }: Pick<SellForm, 'category' | 'game'>): boolean {
  return (category === 'singles' || category === 'slabs') && REFERENCE_GAMES.some((name) => name === game)
}

/** Returns the attached reference, but only for the game that it was looked up for. */
export function findReference(form: SellForm): MarketReference | null {
  const { reference, isReferenceAttached, game } = form
  return isReferenceAttached && needsOfficialCard(form) && reference?.game === game ? reference : null
}

export function setByHand(form: SellForm, field: HandSetField, value: string): SellForm {
  return { ...form, [field]: value, handSet: new Set([...form.handSet, field]) }
}

/**
 * Fills in what the title says. The language is replaced unless it was set by hand, since the form starts
 * with a default. Other fields are filled in only if they are empty. Set and number also follow the title that
 * filled them in: while the seller types "4/102", it first says "4/1".
 */
export function applySuggestion(form: SellForm, suggestion: TitleSuggestion): SellForm {
  const filled = { ...form, fromTitle: { ...form.fromTitle } }
  if (suggestion.language && !form.handSet.has('language')) filled.language = suggestion.language
  for (const field of ['category', 'game', 'rarity', 'foilType'] as const) {
    if (!form[field] && !form.handSet.has(field)) filled[field] = suggestion[field] ?? ''
  }
  for (const field of ['setName', 'cardNumber'] as const) {
    const found = suggestion[field]
    const isOpen = !form[field] || form[field] === form.fromTitle[field]
    if (found && isOpen && !form.handSet.has(field)) filled[field] = filled.fromTitle[field] = found
  }
  return filled
}

export function pickCard(form: SellForm, card: PickedCard): SellForm {
  const [codeStart, ...codeRest] = card.code.split('-')
  const setName = card.set_name || card.set_code || (codeRest.length > 0 && codeStart) || card.code
  return {
    ...form,
    card: { ...card, game: form.game },
    setName,
    cardNumber: card.number || printedCode(card),
    rarity: card.rarity || '',
    title: titleOf(card),
    language: card.language && !form.handSet.has('language') ? readLanguage(card.language) : form.language,
    foilType: '',
    handSet: new Set([...form.handSet, 'setName', 'cardNumber', 'rarity']),
  }
}

export function pickVariant(form: SellForm, variantKey: string, isOnlyVariant: boolean): SellForm {
  return form.card ? { ...form, card: { ...form.card, variantKey, isOnlyVariant } } : form
}

export function clearCard(form: SellForm): SellForm {
  return {
    ...form,
    card: null,
    reference: null,
    isReferenceAttached: true,
    title: '',
    setName: '',
    cardNumber: '',
    rarity: '',
  }
}

/**
 * Converts a catalogue's language, such as "EN", "English" or "JA", to that of a listing. Languages that
 * listings don't have become "other".
 */
function readLanguage(language: string): string {
  const text = language.toLowerCase().replace(/^ja$/, 'jp')
  return (
    LANGUAGES.find(({ value, short }) => value === text || short.toLowerCase() === text)?.value ?? 'other'
  )
}

/** The rarities of plain One Piece cards. Imports give alternate arts the same ones. */
const PLAIN_RARITY = /^(L|C|UC|R|SR|SEC|P)$/

/**
 * Returns the card's code, for One Piece without a suffix that its name or rarity explains: OP01-016 for
 * OP01-016__altArt, and for OP01-016_SR with the rarity "SR · Parallel", but not with "SR".
 */
function printedCode({ code, rarity }: PickedCard): string {
  const [printed = code, ...suffix] = code.replace(/__.*/, '').split('_')
  const print = rarity && !PLAIN_RARITY.test(rarity) ? rarity : ''
  // Price pages number the first parallel, too: OP09-093_P-SR_1.
  const isExplained = suffix.every((part) => part === '1' || print.includes(part))
  return isExplained && /^([A-Z]+\d\d|P)-\d{3}$/.test(printed) ? printed : code
}

function titleOf(card: PickedCard): string {
  const code = printedCode(card)
  return joinOnce([card.name, code, card.number || code, card.rarity || ''])
}

function joinOnce(parts: string[]): string {
  const seen = new Map<string, string>()
  for (const part of parts) if (part && !seen.has(part.toLowerCase())) seen.set(part.toLowerCase(), part)
  return [...seen.values()].join(' ')
}

/** Fills in the card that a link to this page names, if the link contains its game and code. */
export function prefillCard(form: SellForm, link: SellPrefill): SellForm {
  const { prefillGame: game, prefillCode: code } = link
  if (!game || !code || form.card || form.game) return form
  return pickCard(
    { ...form, category: 'singles', game },
    {
      code,
      name: link.prefillName ?? code,
      set_code: link.prefillSet,
      set_name: link.prefillSet,
      number: link.prefillNumber,
      rarity: link.prefillRarity,
      image_url: link.prefillImage,
      variantKey: link.prefillVariantKey,
      language: link.prefillLanguage,
    },
  )
}
