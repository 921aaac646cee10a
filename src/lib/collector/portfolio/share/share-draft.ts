/*
 * Converts between a saved share, the editable state of its form and the input for saving. A draft
 * starts from the saved share or from defaults, the selection is derived from the draft and the
 * available items, and both together make up the input.
 */
import { readPesos } from '../holding-form'
import type { ShareableItem } from './own-share.server'
import type { ShareRecord } from './share-record'
import { DEFAULT_SETTINGS } from './share-settings'

export type ShareDraft = ReturnType<typeof toShareDraft>

/** Returns the initial values of the share form. */
export function toShareDraft(share: ShareRecord | null) {
  return {
    mode: share?.mode ?? 'sellout',
    title: share?.title ?? '',
    sellerNote: share?.sellerNote ?? '',
    contactNote: share?.contactNote ?? '',
    askingPrice: String(share?.askingPricePhp ?? ''),
    sellIndividually: share?.sellIndividually ?? true,
    sellAsBundle: share?.sellAsBundle ?? true,
    contactEnabled: share?.contactEnabled ?? true,
    settings: share?.settings ?? DEFAULT_SETTINGS,
    /** Null means that every game is selected. */
    games: share?.includedGames ?? null,
    excludedIds: new Set(share?.excludedItemIds),
  }
}

export type Selection = ReturnType<typeof selectItems>

/**
 * "offered" holds the items of the selected games, including those excluded one by one; "visible"
 * leaves these out.
 */
export function selectItems(draft: ShareDraft, items: ShareableItem[]) {
  // Must stay sorted, because the input for saving compares this list with the sorted selection.
  const availableGames = [...new Set(items.map((item) => item.game))].sort()
  const games = draft.games ?? availableGames
  const offered = items.filter((item) => games.includes(item.game))
  const visible = offered.filter((item) => !draft.excludedIds.has(item.id))
  return { items, availableGames, games, offered, visible }
}

export function toShareInput(draft: ShareDraft, { games, availableGames }: Selection) {
  const askingPricePhp = readPesos(draft.askingPrice)
  // Null passes as no asking price. The finite check is needed for NaN and Infinity.
  if (askingPricePhp !== null && !(Number.isFinite(askingPricePhp) && askingPricePhp >= 0)) {
    throw new Error('Asking price must be a positive number')
  }
  // Sorted copies make the comparison independent of the order of selection: "pokemon, one_piece"
  // equals the available "one_piece, pokemon" and is saved as null.
  const sortedGames = [...games].sort()
  return {
    mode: draft.mode,
    title: draft.title.trim() || null,
    sellerNote: draft.sellerNote.trim() || null,
    contactNote: draft.contactNote.trim() || null,
    askingPricePhp,
    sellIndividually: draft.sellIndividually,
    sellAsBundle: draft.sellAsBundle,
    contactEnabled: draft.contactEnabled,
    settings: draft.settings,
    // With null, games that are added later are shared, too.
    includedGames: sortedGames.join() === availableGames.join() ? null : sortedGames,
    excludedItemIds: [...draft.excludedIds],
  }
}
