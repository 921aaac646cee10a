import { mkdirSync, mkdtempSync, rmSync } from 'node:fs'
import { join, resolve } from 'node:path'

/**
 * Creates a folder for one measurement, which is deleted at the end. It is inside the project, where the
 * build of the bare page finds its packages.
 */
export function makeBenchFolder(): string {
  const cache = resolve('node_modules/.cache')
  mkdirSync(cache, { recursive: true })
  const folder = mkdtempSync(join(cache, 'bench-'))
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }))
  return folder
}

/** Returns how many times a second `run` finishes, with `width` concurrent runs and after a short warm-up. */
export async function measureRate(run: () => Promise<unknown>, width = 8, seconds = 2): Promise<number> {
  await repeat(run, width, 0.5)
  return (await repeat(run, width, seconds)) / seconds
}

async function repeat(run: () => Promise<unknown>, width: number, seconds: number): Promise<number> {
  const end = performance.now() + seconds * 1000
  let done = 0
  await Promise.all(
    Array.from({ length: width }, async () => {
      for (; performance.now() < end; done++) await run()
    }),
  )
  return done
}

/** Returns the median time of `run` in milliseconds, one run after the other. */
export async function measureMedian(run: () => PromiseLike<unknown>, runs = 40): Promise<number> {
  const times: number[] = []
  while (times.length < runs) {
    const started = performance.now()
    await run()
    times.push(performance.now() - started)
  }
  return times.sort((a, b) => a - b)[Math.floor(runs / 2)]!
}

export const format = (value: number) => Math.round(value).toLocaleString('en-US')

export const formatTime = (time: number) => `${time.toFixed(1)} ms`
