import type { Command } from '../../src/lib/simulator/playtest/commands/command.ts'
import { load } from './load.ts'
import { readStarterDeck } from './starter-decks.ts'

const ROUNDS = 500

/** How long the practice board takes for a command, with the texts that it writes to storage. */
export async function benchPlaytest(): Promise<string[]> {
  const { createPlaytest } =
    await load<typeof import('../../src/lib/simulator/playtest/store')>('simulator/playtest/store')
  const { createChance } =
    await load<typeof import('../../src/lib/simulator/engine/chance')>('simulator/engine/chance')
  const [player, enemy] = [readStarterDeck(0), readStarterDeck(1)]
  const { store, dispatch, open } = createPlaytest({
    chance: createChance(1),
    clock(_, callback) {
      const turn = setImmediate(callback)
      return () => clearImmediate(turn)
    },
    lookUpCards: async () => Object.fromEntries([...player.lookups, ...enemy.lookups]),
    preloadImages: async () => {},
    showNotice() {},
    takeHandedOverDeck: () => null,
  })

  const written = new Map<string, string>()
  const localStorage = { getItem: () => null, setItem: written.set.bind(written) }
  Object.assign(globalThis, { window: { localStorage } })
  const leave = open()
  const decks = { player: { name: '', list: player.list }, enemy: { name: '', list: enemy.list } }
  dispatch({ type: 'startMatch', decks, playerFirst: true })
  while (store.getState().deckLoading) await new Promise(setImmediate)
  dispatch({ type: 'setPreferences', rulesMode: 'sandbox' })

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
    store.setState(dealt, true)
    for (const command of commands) dispatch(command)
  }
  const each = (performance.now() - start) / (ROUNDS * commands.length)
  leave()
  Reflect.deleteProperty(globalThis, 'window')
  return [`A command of the practice board with its saving: ${each.toFixed(2)} ms`]
}
