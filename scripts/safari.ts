import { spawnSync } from 'node:child_process'
import { installPackage } from './install-package.ts'

/** Whether this machine can run Safari's engine. */
export const hasSafari = () => spawnSync('which', ['WebKitWebDriver', 'Xvfb']).status === 0

/** Installs Safari's engine for its journeys, which are skipped without it. */
export function installSafari() {
  if (!hasSafari()) installPackage('webkit2gtk-driver xvfb', '--no-install-recommends')
  if (!hasSafari())
    console.log('Skipping the journeys in Safari: they need the packages webkit2gtk-driver and xvfb.')
}
