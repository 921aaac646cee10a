import type { NormalizedCard } from './dozad-cards'

/** What was found for one name of a deck list. */
export type CardLookup = FoundCard | MissingCard

type FoundCard = {
  /** The name exactly as the deck list has it. */
  rawName: string
  /** The card code in the name, upper case. */
  code: string | null
  /** `needs_review`: several cards carry the code, `card` is the first of them. */
  status: 'matched' | 'needs_review'
  card: NormalizedCard
  candidates: NormalizedCard[]
}

type MissingCard = {
  rawName: string
  code: string | null
  /** `unknown`: the name holds no card code; `no_match`: it does, but no card has it. */
  status: 'no_match' | 'unknown'
  card?: undefined
  candidates?: undefined
}
