import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { installPackage } from './install-package.ts'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome']

/** The browser of the journeys, if this machine has one. */
export function findChromium(): string | undefined {
  const { CHROMIUM_PATH, PATH = '' } = process.env
  const candidates = PATH.split(delimiter).flatMap((folder) => NAMES.map((name) => join(folder, name)))
  return CHROMIUM_PATH || candidates.find((file) => existsSync(file))
}

/** The same, installed if need be. Without one, the process ends. */
export function requireChromium(): string {
  if (!findChromium()) installPackage('chromium')
  const installed = findChromium()
  if (installed) return installed
  console.error('This needs Chromium: install it, or name it in CHROMIUM_PATH.')
  process.exit(1)
}
