import { groupBy } from '@/lib/base/group-by'

type Printing = { code: string; rarity: string | null }

const PLAIN_RARITIES = ['L', 'C', 'UC', 'R', 'SR', 'SEC']

/**
 * Gives each printing its own code. A card's plainest one keeps the code, others get a suffix: OP01-001_SP.
 * Among printings of the same rarity, the first one counts as the plainest.
 */
export function assignVariantCodes<Row extends Printing>(printings: Row[]): Row[] {
  const sorted = [...printings].sort((a, b) => rankOf(a) - rankOf(b))
  return [...groupBy(sorted, (row) => row.code).values()].flatMap(nameApart)
}

function rankOf(printing: Printing) {
  const rarity = printing.rarity?.toUpperCase() ?? ''
  if (PLAIN_RARITIES.includes(rarity)) return PLAIN_RARITIES.indexOf(rarity)
  if (rarity.includes('MANGA')) return 8
  return rarity.includes('SP') ? 7 : 6
}

function nameApart<Row extends Printing>(printingsOfCard: Row[]): Row[] {
  const taken = new Set<string>()
  return printingsOfCard.map((row, place) => {
    if (place === 0) return row
    const wanted = `${row.code}_${variantSuffixFromRarity(row.rarity) || `V${place + 1}`}`
    let code = wanted
    for (let repeat = 2; taken.has(code); repeat++) code = `${wanted}_${repeat}`
    taken.add(code)
    return { ...row, code }
  })
}

function variantSuffixFromRarity(rarity: string | null) {
  return (rarity?.toUpperCase().match(/[A-Z0-9]+/g) ?? []).join('_')
}
