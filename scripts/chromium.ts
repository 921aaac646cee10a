import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { installPackage } from './install-package.ts'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome']
/** Where macOS and Windows install browsers. Windows includes Edge, which is based on Chromium. */
const OUTSIDE_PATH = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:/Program Files/Google/Chrome/Application/chrome.exe',
  'C:/Program Files (x86)/Microsoft/Edge/Application/msedge.exe',
]

/** Returns the path of the browser for the journeys, if this machine has one. */
export function findChromium(): string | undefined {
  const { CHROMIUM_PATH, PATH = '' } = process.env
  const candidates = PATH.split(delimiter).flatMap((folder) => NAMES.map((name) => join(folder, name)))
  return CHROMIUM_PATH || [...candidates, ...OUTSIDE_PATH].find((file) => existsSync(file))
}

/** Returns the path of the browser, and installs it if necessary. Ends the process if there is none. */
export function requireChromium(): string {
  if (!findChromium()) installPackage('chromium')
  const installed = findChromium()
  if (installed) return installed
  console.error('This needs Chromium: install it, or name it in CHROMIUM_PATH.')
  process.exit(1)
}
