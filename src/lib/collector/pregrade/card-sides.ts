/**
 * Lists the two sides of a card and the corner close-ups as constants and derives the types from
 * them, so a new list entry widens its type too. `perSide` builds a front/back record by calling
 * its function once for each side, front first.
 */
export const CARD_SIDES = ['front', 'back'] as const
export type CardSide = (typeof CARD_SIDES)[number]

export type PerSide<Value> = Record<CardSide, Value>

export const SIDE_LABELS = { front: 'Front', back: 'Back' } as const

export const perSide = <Value>(make: (side: CardSide) => Value): PerSide<Value> => ({
  front: make('front'),
  back: make('back'),
})

/** The corner close-ups. Their keys are also the fields of an analysis request. */
export const ADVANCED_SLOTS = [
  { key: 'frontTL', side: 'front', corner: 'Top-Left' },
  { key: 'frontTR', side: 'front', corner: 'Top-Right' },
  { key: 'frontBL', side: 'front', corner: 'Bottom-Left' },
  { key: 'frontBR', side: 'front', corner: 'Bottom-Right' },
  { key: 'backTL', side: 'back', corner: 'Top-Left' },
  { key: 'backTR', side: 'back', corner: 'Top-Right' },
  { key: 'backBL', side: 'back', corner: 'Bottom-Left' },
  { key: 'backBR', side: 'back', corner: 'Bottom-Right' },
] as const

export type CloseupSlot = (typeof ADVANCED_SLOTS)[number]
/**
 * Partial, since close-ups are optional: a missing key means that there is no photo of that
 * corner.
 */
export type Closeups<Photo> = Partial<Record<CloseupSlot['key'], Photo>>

/** Returns a label such as "Front · Top-Left". */
export const slotLabel = ({ side, corner }: CloseupSlot) => `${SIDE_LABELS[side]} · ${corner}`
