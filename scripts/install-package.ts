import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'

/** Installs packages that the tests need, if that works without a prompt: as root on Debian. */
export function installPackage(name: 'chromium' | 'postgresql' | 'webkit2gtk-driver xvfb', options = '') {
  if (process.getuid?.() !== 0 || !existsSync('/etc/debian_version')) return
  console.log(`Installing ${name}…`)
  spawnSync('sh', ['-c', `apt-get update -qq && apt-get install -y -qq ${options} ${name} >/dev/null`], {
    stdio: 'inherit',
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  })
}
