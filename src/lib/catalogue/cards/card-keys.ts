import { readCardCode } from './card-code'

type CardIdentity = {
  set_code?: string | null
  set_name?: string | null
  card_number?: string | null
  title?: string | null
}

/** The key under which watches and sales of one card meet. Empty when the card has none: skip such a card. */
export function deriveCardKey({ set_code, set_name, card_number, title }: CardIdentity): string {
  // An empty set code still counts as the card's set: stored keys were made that way.
  const set = set_code ?? set_name
  if (set && card_number) return `${set.toLowerCase()}-${card_number.toLowerCase().replaceAll('/', '-')}`

  return (title ?? '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
}

const PRINTING_CODE = /^([A-Z]{1,4}[0-9]{1,3}[- ][0-9]{2,4})(?:_.+)?$/s

/** The One Piece card that a printing belongs to: OP01-001_P1 plays as OP01-001. */
export function getPlayableBaseCode(code: string | null | undefined): string {
  const cleaned = (code ?? '').toUpperCase().trim()
  const printed = PRINTING_CODE.exec(cleaned)?.[1]
  return readCardCode(printed) ?? printed ?? cleaned
}
