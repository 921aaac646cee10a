/** Where the bounds cross, the lower one wins. */
export const clamp = (value: number, lowest: number, highest: number) =>
  Math.max(lowest, Math.min(highest, value))
