/** One official card, as the card picker offers it. */
export type PickedCard = {
  /** The card's id in the database of its game. Some prints add a suffix, such as OP01-016_SR. */
  code: string
  name: string
  set_code?: string | null
  set_name?: string | null
  number?: string | null
  printed_number?: string | null
  rarity?: string | null
  image_url?: string | null
  /** A smaller picture for lists, if the provider has one. */
  thumbnail_url?: string | null
  language?: string | null
  /** Key of the card's variant, in the format of market references. */
  variantKey?: string | null
  /** Whether the seller had no choice of variant, because no other one has a price. */
  isOnlyVariant?: boolean
  preview_jpy?: number | null
  is_parallel?: boolean
  scrydex_id?: string | null
  domain?: string | null
  type?: string | null
}
