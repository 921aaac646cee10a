const CARD_CODE = /\b[A-Z]{1,4}\d{1,3}-\d{2,4}\b/

/** The code printed on a listing's card, such as OP01-024, from whichever field tells it. */
export function deriveCardCode(setCode: string | null, cardNumber: string | null, title: string | null) {
  const set = (setCode ?? '').trim().toUpperCase()
  const number = (cardNumber ?? '').trim().toUpperCase()
  // The sell wizard stores the whole code as the number, and the set must not be put before it once more.
  const wholeCode = CARD_CODE.exec(number)?.[0]
  if (wholeCode) return wholeCode
  if (set && number) return `${set}-${number}`.replaceAll(/\s/g, '')
  return CARD_CODE.exec((title ?? '').toUpperCase())?.[0] ?? null
}
