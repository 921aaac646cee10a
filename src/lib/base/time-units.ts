/** In milliseconds, as clocks and caches count. */
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** The last full hour, or other step, before `time`. A query key made of it stays the same for that long. */
export const startOfStep = (time: number, step: number) => Math.floor(time / step) * step
