/*
 * Measures the practice board in two ways. In a real browser with a slowed processor, it taps a
 * card in the hand and waits for the next painted frame. In Node, it loads the board's store
 * without a page, replaces its surroundings with stubs, and repeats a fixed series of commands
 * from the same dealt state. The browser part runs first, while the site is served.
 */
import type { Page } from '@playwright/test'
import { addPrintedCards } from '../../local-backend/demo/printed-cards.ts'
import type { Command } from '../../src/lib/simulator/playtest/commands/command.ts'
import { openSite } from './full-marketplace.ts'
import { load } from './load.ts'
import { openBrowser } from './open-browser.ts'
import { readStarterDeck } from './starter-decks.ts'

const ROUNDS = 500

/**
 * Is odd, so the sorted times have a true middle: 9 >> 1 is 4, the fifth of nine.
 */
const TAPS = 9

export async function benchPlaytest(): Promise<string[]> {
  // Nothing listens there, so the bench requests no card from an outside service.
  process.env.DOZAD_BASE = 'http://127.0.0.1:9'
  const { whileServed } = await openSite(async (database) => void (await addPrintedCards(database)))
  const tap = await whileServed(timeTaps)
  return [
    `A command of the practice board with its saving: ${(await timeCommands()).toFixed(2)} ms`,
    `From a tap on a hand card to its painted sheet, the processor slowed four times: ${tap.toFixed(0)} ms`,
  ]
}

async function timeTaps(site: string): Promise<number> {
  const browser = await openBrowser()
  const page = await browser.newPage({ viewport: { width: 667, height: 375 } })
  await startMatch(page, site)
  const session = await page.context().newCDPSession(page)
  // Comes after the match has started, so only the taps are slowed and not the setup.
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const card = page.getByRole('region', { name: 'Your hand' }).getByRole('button').first()
  const times: number[] = []
  while (times.length < TAPS) {
    // The clock runs inside the page, which keeps the messages between the test and the browser
    // out of the result.
    const time = await card.evaluate(async (button: HTMLElement) => {
      const start = performance.now()
      button.click()
      // A frame is painted after its callbacks and before the next task.
      await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
      return performance.now() - start
    })
    times.push(time)
    // Closes the sheet, so that the next tap opens it anew.
    await page.getByRole('button', { name: 'Cancel' }).click()
  }
  await browser.close()
  return times.sort((a, b) => a - b)[TAPS >> 1]!
}

async function startMatch(page: Page, site: string) {
  await page.goto(`${site}/tools/op-playtest`)
  await page.getByRole('combobox', { name: 'My Deck' }).selectOption({ index: 1 })
  await page.getByRole('combobox', { name: 'Opponent Deck' }).selectOption({ index: 2 })
  await page.getByText('Going First').click()
  await page.getByRole('button', { name: 'Start Playtest' }).click()
  // This text shows that the match has begun and the hand can be tapped.
  await page.getByRole('region', { name: 'Your side' }).getByText('You go first.').waitFor()
}

/** Returns the average time of a command in milliseconds, including what it writes to storage. */
async function timeCommands(): Promise<number> {
  const { createPlaytest } =
    await load<typeof import('../../src/lib/simulator/playtest/store')>('simulator/playtest/store')
  const { createChance } =
    await load<typeof import('../../src/lib/simulator/engine/chance')>('simulator/engine/chance')
  const [player, enemy] = [await readStarterDeck(0), await readStarterDeck(1)]
  const { store, dispatch, open } = createPlaytest({
    chance: createChance(1),
    // Runs the callback in the next turn of the event loop instead of after a real delay, and
    // returns a function that cancels it.
    clock(_, callback) {
      const turn = setImmediate(callback)
      return () => clearImmediate(turn)
    },
    lookUpCards: async () => Object.fromEntries([...player.lookups, ...enemy.lookups]),
    preloadImages: async () => {},
    showNotice() {},
    takeHandedOverDeck: () => null,
  })

  // Stands in for the browser's storage: reads find nothing, and writes end up in this map. The
  // result therefore includes preparing the data for saving, but no disk access.
  const written = new Map<string, string>()
  const localStorage = { getItem: () => null, setItem: written.set.bind(written) }
  Object.assign(globalThis, { window: { localStorage } })
  const leave = open()
  const decks = { player: { name: '', list: player.list }, enemy: { name: '', list: enemy.list } }
  dispatch({ type: 'startMatch', decks, playerFirst: true })
  // Gives the event loop a turn until the decks have loaded, because the hand and the leader are
  // read from the state below.
  while (store.getState().deckLoading) await new Promise(setImmediate)
  dispatch({ type: 'setPreferences', rulesMode: 'sandbox' })

  // Every round starts again from this snapshot, so the ids in `commands` stay valid. That relies
  // on commands making a new state instead of changing this one.
  const dealt = store.getState()
  const { hand, leader } = dealt.boards.player
  const commands: Command[] = [
    { type: 'addDon', n: 2 },
    { type: 'playByType', uid: hand[0]!.uid },
    { type: 'attachDon', uid: leader!.uid },
    { type: 'declareAttack', uid: leader!.uid },
    { type: 'engageTarget', uid: dealt.boards.enemy.leader!.uid },
  ]
  const start = performance.now()
  for (let round = 0; round < ROUNDS; round++) {
    // `true` replaces the whole state instead of merging into it, so nothing from the last round
    // remains.
    store.setState(dealt, true)
    for (const command of commands) dispatch(command)
  }
  // Divides by 500 × 5 = 2,500 commands. The time of the resets is included.
  const each = (performance.now() - start) / (ROUNDS * commands.length)
  // Leaves while `window` still exists, in case the store needs it once more.
  leave()
  Reflect.deleteProperty(globalThis, 'window')
  return each
}
