import { readCardCode } from '@/lib/catalogue/cards/card-code'

/** Returns the code printed on a listing's card, such as OP01-024, from the first field that contains it. */
export function deriveCardCode(setCode: string | null, cardNumber: string | null, title: string | null) {
  const number = cardNumber?.replaceAll(/\s/g, '')
  return readCardCode(cardNumber) ?? readCardCode(`${setCode?.trim()}-${number}`) ?? readCardCode(title)
}
