import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { test as base, expect } from '@playwright/test'
import { findFreePort } from '../../scripts/ports'
import { hasSafari } from '../../scripts/safari'

interface Safari {
  goto: (url: string) => Promise<void>
  /** Calls a function in the page. It can use nothing but its argument. */
  evaluate: <Result, Argument>(inPage: (argument: Argument) => Result, argument?: Argument) => Promise<Result>
  /** Clicks the element and types. */
  type: (selector: string, text: string) => Promise<void>
}

/** Provides a page in Safari's engine, on a Mac's screen. Playwright can't drive the engine that Debian has. */
export const test = base.extend<{ safari: Safari }>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads a fixture's needs from this pattern
  safari: async ({}, use) => {
    test.skip(!hasSafari(), 'needs the Debian packages webkit2gtk-driver and xvfb')
    const screen = spawn('Xvfb', ['-displayfd', '1', '-screen', '0', '1280x800x24'])
    const [display] = await once(screen.stdout, 'data')
    const port = await findFreePort()
    const env = { ...process.env, DISPLAY: `:${display}`.trim(), GDK_BACKEND: 'x11' }
    const driver = spawn('WebKitWebDriver', [`--port=${port}`], { env, stdio: 'ignore' })
    let session = ''

    async function send(method: string, path: string, body?: object) {
      const url = `http://127.0.0.1:${port}/session${session}${path}`
      const response = await fetch(url, { method, body: JSON.stringify(body) })
      const { value } = await response.json()
      if (!response.ok) throw new Error(value.message)
      return value
    }
    try {
      await expect(async () => {
        const { sessionId } = await send('POST', '', { capabilities: {} })
        session = `/${sessionId}`
      }).toPass({ timeout: 30_000 })
      await send('POST', '/window/rect', { x: 0, y: 0, width: 1280, height: 800 })
      await use({
        goto: (url) => send('POST', '/url', { url }),
        evaluate: (inPage, argument) =>
          send('POST', '/execute/sync', {
            script: `return (${inPage})(arguments[0])`,
            args: [argument ?? null],
          }),
        async type(selector, text) {
          const element = await send('POST', '/element', { using: 'css selector', value: selector })
          const click = () => send('POST', `/element/${Object.values(element)[0]}/click`, {})
          // Fails as long as the start overlay covers the page.
          await expect(click).toPass({ timeout: 30_000 })
          const keys = [...text].flatMap((value) => ['keyDown', 'keyUp'].map((type) => ({ type, value })))
          await send('POST', '/actions', { actions: [{ type: 'key', id: 'keyboard', actions: keys }] })
        },
      })
      await send('DELETE', '')
    } finally {
      driver.kill()
      screen.kill()
    }
  },
})

export { expect }
