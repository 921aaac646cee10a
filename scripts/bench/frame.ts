import { spawn } from 'node:child_process'
import { join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { createBuilder } from 'vite'
import { findBuilds } from '../builds.ts'
import { findFreePortFrom } from '../ports.ts'
import { loadApp } from '../serve.ts'
import { format, makeBenchFolder, measureRate } from './measure.ts'
import { openBrowser } from './open-browser.ts'

const env = {
  PORT: String(await findFreePortFrom(3187)),
  BACKEND_PORT: String(await findFreePortFrom(54187)),
}
const site = `http://localhost:${env.PORT}`

/**
 * Measures start times, the size of a first visit, and how fast the server renders compared with a bare page.
 */
export async function benchFrame(): Promise<string[]> {
  const folder = makeBenchFolder()
  const settings = { ...env, DATA_DIR: join(folder, 'data'), BUILD_DIR: join(folder, 'dist') }
  const cold = await startApp(settings)
  await cold.stop()
  const warm = await startApp(settings)
  const visits = [await weighFirstVisit('phone', 390, 844), await weighFirstVisit('desktop', 1280, 720)]
  await warm.stop()
  const real = await rateOfRenders(findBuilds(settings.BUILD_DIR)[0]!)
  const bare = await rateOfRenders(await buildBareApp(join(folder, 'bare')))
  return [
    `npm start to the first answer: ${cold.seconds} s without build and data, ${warm.seconds} s after that`,
    ...visits,
    `Server renders of /: ${format(real)} a second; a bare page of the framework: ${format(bare)}`,
  ]
}

async function startApp(settings: Record<string, string>) {
  const started = performance.now()
  const child = spawn('npm', ['start'], {
    env: { ...process.env, SCHEDULER: 'off', ...settings },
    stdio: ['ignore', 'ignore', 'inherit'],
    detached: true,
  })
  const end = (signal: NodeJS.Signals) => process.kill(-child.pid!, signal)
  const abandon = () => end('SIGKILL')
  // Runs before the folder is deleted, because the process still writes into it.
  process.prependOnceListener('exit', abandon)
  child.once('exit', () => process.off('exit', abandon))
  while (!(await fetch(site).catch(() => null))?.ok) {
    if (child.exitCode !== null) throw new Error(`npm start ended with code ${child.exitCode}`)
    await new Promise((resolve) => setTimeout(resolve, 20))
  }
  return {
    seconds: ((performance.now() - started) / 1000).toFixed(1),
    stop: () =>
      new Promise<void>((resolve) => {
        child.once('exit', () => resolve())
        end('SIGTERM')
      }),
  }
}

async function weighFirstVisit(device: string, width: number, height: number): Promise<string> {
  const browser = await openBrowser()
  const page = await browser.newPage({ viewport: { width, height } })
  let requests = 0
  const scripts: Promise<number>[] = []
  page.on('response', (response) => {
    requests++
    if (response.url().endsWith('.js')) scripts.push(response.body().then((body) => gzipSync(body).length))
  })
  await page.goto(site, { waitUntil: 'networkidle' })
  const sizes = await Promise.all(scripts)
  await browser.close()
  const weight = sizes.reduce((sum, size) => sum + size, 0)
  return `A first visit to / on a ${device}, before any scrolling: ${format(weight / 1000)} KB of JavaScript (gzip), ${requests} requests in all`
}

async function buildBareApp(outDir: string): Promise<string> {
  process.env.BARE_BUILD_DIR = outDir
  const root = join(import.meta.dirname, 'bare-app')
  const builder = await createBuilder({ root, logLevel: 'warn' })
  await builder.buildApp()
  return outDir
}

async function rateOfRenders(folder: string): Promise<number> {
  const app = await loadApp(folder)
  return measureRate(async () => {
    const response = await app.fetch(new Request(`${site}/`))
    if (!response.ok) throw new Error(`/ answered ${response.status}`)
    await response.text()
  })
}
