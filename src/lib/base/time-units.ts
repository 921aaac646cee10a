/** In milliseconds. */
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/**
 * Rounds `time` down to a multiple of `step`, so that a query key with the result changes only once per step.
 */
export const startOfStep = (time: number, step: number) => Math.floor(time / step) * step
