/** Classes that a tile and its placeholder share, so that nothing moves when the listing appears. */
export const listingCardClass = {
  frame: 'flex flex-col overflow-hidden rounded-md bg-surface inset-ring inset-ring-line/70',
  picture: 'relative isolate aspect-3/4 bg-ink/5',
  /** The same height for all tiles, with room for the old price of a reduced listing. */
  body: 'flex h-34 flex-col px-2.5 pt-2.5 pb-2',
}
