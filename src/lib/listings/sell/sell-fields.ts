import { GAMES, LANGUAGE_REQUIRED_CATEGORIES } from '@/data/marketplace'
import { isPrice } from '@/lib/listings/listing-price'
import { type ListingPhoto, missingRoles, ROLE_LABEL } from '@/lib/listings/photos/listing-photos'
import { needsOfficialCard, type SellForm } from './sell-form'

export type SellStep = 'photos' | 'category' | 'game' | 'details' | 'price' | 'review'

/** Names of the fields that depend on the item, for the list of missing fields that the seller sees. */
const FIELD_NAMES = {
  title: 'title',
  condition: 'condition',
  language: 'language',
  card: 'card',
  setName: 'set name',
  cardNumber: 'card number',
  rarity: 'rarity',
  foilType: 'finish',
  gradingCompany: 'grading company',
  grade: 'grade',
  certNumber: 'certification number',
  labelType: 'label type',
  slabCondition: 'slab condition',
  sealedProductType: 'product type',
  sealCondition: 'seal condition',
} as const satisfies Partial<Record<keyof SellForm, string>>

export type DetailField = keyof typeof FIELD_NAMES

type Asked = Partial<Record<DetailField, 'required' | 'optional'>>

/** Returns the fields of the details step. A picked card provides its title, set, number and rarity. */
export function askedFields(item: Pick<SellForm, 'category' | 'game'>): Asked {
  const isOfficial = needsOfficialCard(item)
  return {
    ...(isOfficial ? { card: 'required' } : { title: 'required' }),
    condition: 'required',
    ...(LANGUAGE_REQUIRED_CATEGORIES.includes(item.category) && { language: 'required' }),
    ...(item.category === 'singles' && {
      ...(!isOfficial && { setName: 'required', cardNumber: 'optional', rarity: 'required' }),
      foilType: 'optional',
    }),
    ...(item.category === 'slabs' && {
      gradingCompany: 'required',
      grade: 'required',
      certNumber: 'required',
      labelType: 'optional',
      slabCondition: 'required',
    }),
    ...(item.category === 'sealed' && {
      setName: 'required',
      sealedProductType: 'required',
      sealCondition: 'required',
    }),
  }
}

/** Lists what is still missing in a step. The seller can continue once the list is empty. */
export function findMissing(
  step: SellStep,
  form: SellForm,
  pictures: { photos: readonly ListingPhoto[]; thumbnail: unknown },
): string[] {
  switch (step) {
    case 'photos':
      return [
        ...missingRoles(pictures.photos, form.category).map(
          (role) => `${ROLE_LABEL[role].toLowerCase()} photo`,
        ),
        ...(pictures.photos.length > 0 && !pictures.thumbnail ? ['thumbnail'] : []),
      ]
    case 'category':
      return form.category ? [] : ['category']
    case 'game':
      // A link to this page may have named an unknown game.
      return GAMES.some(({ value }) => value === form.game) ? [] : ['game']
    case 'details':
      return (Object.entries(askedFields(form)) as [DetailField, string][])
        .filter(([field, need]) => need === 'required' && isBlank(form[field]))
        .map(([field]) => FIELD_NAMES[field])
    case 'price':
      return [
        ...(isPrice(form.price) ? [] : ['price']),
        ...(needsFloor(form) && !isPrice(form.minFloor) ? ['minimum price floor'] : []),
      ]
    case 'review':
      return []
  }
}

/** Whether a floor is required: an automatic price must never fall below what the seller accepts. */
function needsFloor({ pricingMode, updateMode }: SellForm): boolean {
  return pricingMode === 'market_linked' && updateMode === 'live_auto_update'
}

function isBlank(answer: SellForm[DetailField]): boolean {
  return typeof answer === 'string' ? answer.trim() === '' : !answer
}
