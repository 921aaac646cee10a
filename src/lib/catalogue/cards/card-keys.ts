import { readCardCode } from './card-code'

type CardIdentity = {
  set_code?: string | null
  set_name?: string | null
  card_number?: string | null
  title?: string | null
}

/**
 * Returns the key that links watches and sales of the same card. If nothing identifies the card, the key is
 * empty, and callers should skip the card.
 */
export function deriveCardKey({ set_code, set_name, card_number, title }: CardIdentity): string {
  // An empty set code doesn't fall back to the set's name, since saved keys were built that way.
  const set = set_code ?? set_name
  if (set && card_number) return `${set.toLowerCase()}-${card_number.toLowerCase().replaceAll('/', '-')}`

  return (title ?? '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
}

const PRINTING_CODE = /^([A-Z]{1,4}[0-9]{1,3}[- ][0-9]{2,4})(?:_.+)?$/s

/** Removes the suffix of a One Piece printing: in a deck, OP01-001_P1 counts as OP01-001. */
export function getPlayableBaseCode(code: string | null | undefined): string {
  const cleaned = (code ?? '').toUpperCase().trim()
  const printed = PRINTING_CODE.exec(cleaned)?.[1]
  return readCardCode(printed) ?? printed ?? cleaned
}
