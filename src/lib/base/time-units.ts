/** In milliseconds. */
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/**
 * Rounds `time` down to a full hour, or other step, so that a query key with it stays the same for that long.
 */
export const startOfStep = (time: number, step: number) => Math.floor(time / step) * step
