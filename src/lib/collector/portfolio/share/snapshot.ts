import { groupBy } from '@/lib/base/group-by'
import { sumOf } from '@/lib/base/sum-of'
import { labelSlab, type ReferenceSource } from '../holding-terms'
import type { MultiHolding } from '../multi-holding'
import type { HoldingRow } from '../summary'
import { type Catalogue, describeVariant } from '../variant-market'
import type { ShareSettings } from './share-settings'

/** The data of a holding that visitors may see: never its cost, notes or certificate. */
export type ShareItem = {
  id: string
  game: string
  cardName: string
  cardCode: string
  setCode: string | null
  cardNumber: string | null
  rarity: string | null
  language: string | null
  condition: string | null
  quantity: number
  imageUrl: string | null
  itemType: 'raw' | 'graded'
  slabLabel: string | null
  referencePricePhp: number | null
  referencePriceSource: ReferenceSource | null
  totalReferencePhp: number | null
}

export type ShareChoice = {
  settings: ShareSettings
  includedGames: string[] | null
  excludedItemIds: string[]
}
export type ShareSnapshot = ReturnType<typeof makeSnapshot>

type Profile = { username: string | null; display_name: string | null; verified: boolean }

/**
 * Converts a One Piece holding. Its price comes only from the current tile: buyers must not see an outdated
 * one from the price history.
 */
export function onePieceShareItem(row: HoldingRow, catalogue: Catalogue, rate: number): ShareItem {
  const { name, setCode, imageUrl, tileJpy } = describeVariant(row, catalogue)
  const price = tileJpy === null ? null : tileJpy * rate
  return {
    id: row.id,
    game: 'one_piece',
    cardName: name,
    cardCode: row.card_code,
    setCode,
    cardNumber: null,
    rarity: row.rarity_section,
    language: 'JP',
    condition: row.condition,
    quantity: row.quantity,
    imageUrl,
    itemType: 'raw',
    slabLabel: null,
    referencePricePhp: price,
    referencePriceSource: price === null ? null : 'external',
    totalReferencePhp: price === null ? null : price * row.quantity,
  }
}

export function multiShareItem(holding: MultiHolding): ShareItem {
  const { gradingCompany, grade, gradeDesignation } = holding
  return {
    id: holding.id,
    game: holding.game,
    cardName: holding.cardName,
    cardCode: holding.cardCode,
    setCode: holding.setCode,
    cardNumber: holding.cardNumber,
    rarity: holding.rarity,
    language: holding.language,
    condition: holding.condition,
    quantity: holding.quantity,
    imageUrl: holding.imageUrl,
    itemType: holding.itemType,
    slabLabel: holding.itemType === 'graded' ? labelSlab(gradingCompany, grade, gradeDesignation) : null,
    referencePricePhp: holding.referencePricePhp,
    referencePriceSource: holding.referencePriceSource,
    totalReferencePhp: holding.estimatedValuePhp,
  }
}

/** Builds a snapshot without anything that the owner hides, so that no later step can reveal it. */
export function makeSnapshot(
  allItems: ShareItem[],
  profile: Profile | null,
  choice: ShareChoice,
  now: number,
) {
  const { settings, includedGames } = choice
  const excluded = new Set(choice.excludedItemIds)
  const shown = allItems
    .filter((item) => (includedGames?.includes(item.game) ?? true) && !excluded.has(item.id))
    .filter((item) => settings.showSlabs || item.itemType !== 'graded')
    .filter(
      (item) =>
        settings.showUnpriced || (settings.showItemReferenceValues && item.referencePricePhp !== null),
    )
  const items = shown.map((item) => withhold(item, settings))

  const pricedCount = items.filter((item) => item.totalReferencePhp !== null).length
  const byGame = groupBy(shown, (item) => item.game)
  const games = settings.showGameBreakdown ? [...byGame] : []
  const mayTell = (sums: ShareItem[][]) => settings.showItemReferenceValues || !sums.some(isOnePrice)
  return {
    version: 1 as const,
    generatedAt: new Date(now).toISOString(),
    owner: profile && {
      username: settings.showUsernameLink ? profile.username : null,
      displayName: settings.showOwnerName ? (profile.display_name ?? profile.username) : null,
      verified: profile.verified,
    },
    items,
    totals: {
      totalCards: countCards(items),
      uniqueCards: items.length,
      pricedCount,
      unpricedCount: items.length - pricedCount,
      // Includes hidden prices, because the totals have a setting of their own.
      totalReferencePhp: mayTell([shown]) ? totalValue(shown) : null,
    },
    byGame: Object.fromEntries(
      games.map(([game, ofGame]) => [
        game,
        // Shows all of these totals or none: a single hidden one could be calculated from the others.
        { count: countCards(ofGame), totalPhp: mayTell([...byGame.values()]) ? totalValue(ofGame) : null },
      ]),
    ),
  }
}

const withhold = (item: ShareItem, settings: ShareSettings): ShareItem => ({
  ...item,
  ...(!settings.showItemMeta && { language: null, condition: null }),
  ...(!settings.showItemReferenceValues && { referencePricePhp: null, totalReferencePhp: null }),
})

/** Whether all priced items have the same price, which the total value and the count would reveal. */
const isOnePrice = (items: ShareItem[]) =>
  new Set(items.flatMap((item) => item.referencePricePhp ?? [])).size === 1

const countCards = (items: ShareItem[]) => sumOf(items, (item) => item.quantity)
const totalValue = (items: ShareItem[]) => sumOf(items, (item) => item.totalReferencePhp)
