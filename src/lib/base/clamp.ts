/** If `lowest` is above `highest`, `lowest` wins. */
export const clamp = (value: number, lowest: number, highest: number) =>
  Math.max(lowest, Math.min(highest, value))
