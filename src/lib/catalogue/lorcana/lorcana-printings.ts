import { labelPrinting, type PrintingRules } from '@/lib/catalogue/card-database/printings'

export const LORCANA_PRINTINGS: PrintingRules = {
  labels: new Map([
    ['normal', 'Normal'],
    ['coldfoil', 'Cold Foil'],
    ['cold_foil', 'Cold Foil'],
    ['enchanted', 'Enchanted'],
    ['rainbow', 'Rainbow'],
    ['promo', 'Promo'],
    ['foil', 'Foil'],
    ['specialfoil', 'Special Foil'],
  ]),
  secondDefault: 'coldfoil',
}

export const humanizeVariantName = (name: string | null | undefined) => labelPrinting(name, LORCANA_PRINTINGS)

type NamedCard = { scrydex_id: string; name: string | null; version: string | null }

/** Returns a name such as "Elsa — Spirit of Winter". */
export function lorcanaCardName({ scrydex_id, name, version }: NamedCard): string {
  return [name || scrydex_id, version].filter(Boolean).join(' — ')
}

/** Returns the label of a special printing; null for the normal one. */
export const specialLabel = ({ variant_label }: { variant_label: string | null }) =>
  variant_label === 'Normal' ? null : variant_label

/** Returns a name such as "Elsa — Spirit of Winter (Cold Foil)". */
export function lorcanaPrintingName(printing: NamedCard & { variant_label: string | null }): string {
  const label = specialLabel(printing)
  return lorcanaCardName(printing) + (label ? ` (${label})` : '')
}

const RARITY_RANK = new Map([
  ['Common', 10],
  ['Uncommon', 20],
  ['Promo', 30],
  ['Rare', 40],
  ['Super Rare', 60],
  ['Legendary', 80],
  ['Enchanted', 100],
])

export const lorcanaRarityRank = (rarity: string | null | undefined) =>
  rarity ? (RARITY_RANK.get(rarity) ?? 35) : 0
