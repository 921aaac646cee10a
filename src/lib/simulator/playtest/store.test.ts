import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { getAttackDecisions } from '@/lib/simulator/attack-log/attack-decision-log'
import { emptyBoard } from '@/lib/simulator/engine/board'
import type { Command } from './commands/command'
import { migrateBoard } from './migrate-board'
import { canCloseHub, currentQuestion, isAdminMode, isHubMatch, pickLookups } from './selectors'
import { initialState } from './state'
import { ENEMY_STATE_KEY, MATCH_META_KEY, SNAPS_KEY, STATE_KEY } from './storage'
import { activeDons, cards, createTestGame, type Scene } from './test-data/create-test-game'

const stored = new Map<string, string>()
const storage = {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, text: string) => stored.set(key, text),
  removeItem: (key: string) => stored.delete(key),
}

beforeEach(() => {
  stored.clear()
  vi.stubGlobal('window', { localStorage: storage, sessionStorage: storage })
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

function visit(services?: Scene['services']) {
  const game = createTestGame({ state: initialState(), services })
  return Object.assign(game, { leave: game.open() })
}

const deck = (leader: string) => ({ deck_name: `${leader} deck`, list: `1 ${leader}\n10 Nami\n9 Zoro` })

const fromHub = (starting: 'first' | 'second'): Command => ({
  type: 'handleHubStart',
  playerDeck: deck('Luffy'),
  opponentDeck: deck('Kaido'),
  profile: 'hard',
  starting,
  matchType: 'quick',
})

describe('starting a match', () => {
  test('deals both sides behind the loading screen, and announces the start', async () => {
    const game = visit()
    game.send({ type: 'setBoardSetting', setting: 'autoPayCost', on: false }, fromHub('first'))
    game.send({ type: 'startMatch', decks: { player: { name: '', list: deck('Luffy').list } } })
    expect(currentQuestion(game.state)).toBe('loading')
    await game.wait()

    expect(game.player).toMatchObject({
      leader: { name: 'Luffy' },
      turn: 1,
      phase: 'refresh',
      autoPayCost: false,
    })
    expect([game.enemy.life.length, game.enemy.hand.length, game.enemy.deck.length]).toEqual([4, 5, 10])
    expect(game.toasts).toEqual([
      'Deck is still loading…',
      'Auto AI After End enabled by default.',
      'Match starting…',
      'You go first.',
    ])
    expect(game.log.slice(3)).toEqual([
      'Enemy setup 4 Life.',
      'Player drew opening hand.',
      'Enemy drew opening hand.',
      '— Turn 1 — You go first.',
    ])
    expect(currentQuestion(game.state)).toBeNull()
  })

  test('lets the enemy open when the player goes second', async () => {
    const game = visit()
    game.send(fromHub('second'))
    await game.wait()
    expect([game.enemy.dons.length, game.player.dons.length, game.player.hand.length]).toEqual([1, 2, 6])
    expect(game.log.at(-1)).toBe('Your Main Phase.')
    game.send({ type: 'declareAttack', uid: game.player.leader!.uid })
    expect(game.toasts.at(-1)).toBe('You cannot attack on the first turn.')
  })

  test.each(['', '20 Nami'])('lets the player open when the enemy deck "%s" has no Leader', async (list) => {
    const game = visit()
    const decks = { player: { name: '', list: deck('Luffy').list }, enemy: { name: '', list } }
    game.send({ type: 'startMatch', decks, playerFirst: false })
    await game.wait()
    expect(game.log.at(-1)).toBe('— Turn 1 — You go first.')
  })

  test.each([1000, 2500])('ends the timers and the turn of a match that began %i ms before', async (ms) => {
    const game = visit()
    game.send(fromHub('second'))
    await game.wait(ms)
    game.send(fromHub('first'))
    await game.wait()
    expect(game.state).toMatchObject({ turnOwner: 'player', aiThinking: false })
    expect([game.enemy.dons.length, game.enemy.hand.length, game.log.length]).toEqual([0, 5, 7])
  })

  test.each([
    ['', 'Load a player deck first.'],
    ['9 Nami', 'Player deck is too small to start a match.'],
  ])('refuses the list %j', (list, refusal) => {
    const game = visit()
    game.send({ type: 'startMatch', decks: { player: { name: 'Mine', list } } })
    expect([game.toasts, game.state.deckLoading]).toEqual([[refusal], false])
  })

  test('goes ahead without card data, and can be tried again after a failure', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    vi.spyOn(console, 'error').mockImplementation(() => {})
    const preloadImages = vi.fn(async () => {}).mockRejectedValueOnce(new Error('broken'))
    const game = visit({ lookUpCards: () => Promise.reject(new Error('offline')), preloadImages })
    game.send(fromHub('first'))
    await game.wait()
    expect(game.state).toMatchObject({
      deckLoadingError: 'Failed to load deck. Please try again.',
      prepChecklist: null,
    })

    game.send({ type: 'retryDeckLoad' })
    await game.wait()
    expect(game.toasts).toContain('No player leader detected — set one manually.')
    expect([game.player.hand.length, currentQuestion(game.state)]).toEqual([5, null])
  })
})

/** Returns the next commands of a player who accepts every attack and ends each turn in the main phase. */
function answersTo({ state }: ReturnType<typeof createTestGame>): Command[] {
  if (state.pendingDefense) return [{ type: 'submitPlayerDefense', answer: 'accept' }]
  const canEnd = state.boards.player.phase === 'main' && !state.aiThinking && state.turnOwner === 'player'
  return canEnd ? [{ type: 'handlePlayerEndTurn', source: 'phase-hud-end' }] : []
}

const sizesOf = ({ state }: ReturnType<typeof createTestGame>) =>
  Object.values(state.boards).map(({ turn, phase, dons, deck, hand, life, character }) => ({
    turn,
    phase,
    dons: dons.length,
    cards: [deck, hand, life, character].map(({ length }) => length),
  }))

describe('a later visit', () => {
  test('finds the match, its card data and the snapshots, with the hub shut', async () => {
    const first = visit()
    first.send(fromHub('first'))
    await first.wait()
    first.send({ type: 'saveSnapshot' }, { type: 'drawN', n: 9 }, { type: 'switchTurnOwner' })
    first.leave()

    const second = visit()
    await second.wait()
    expect(second.state).toMatchObject({ boards: first.state.boards, turnOwner: 'enemy', battleLog: [] })
    expect([second.state.view.hubOpen, second.state.preferences.aiProfile]).toEqual([false, 'hard'])
    expect([...pickLookups(second.player, second.state.lookups).keys()]).toEqual(['Luffy', 'Nami', 'Zoro'])
    second.send({ type: 'restoreSnapshot', id: second.state.snapshots[0]!.id })
    expect(second.player.deck).toHaveLength(9)
  })

  test("resumes the computer's turn wherever it was interrupted, and draws nothing twice", async () => {
    const first = visit()
    first.send(fromHub('second'))
    const moments: Map<string, string>[] = []
    while (first.player.turn < 3) {
      await first.wait(100)
      first.send(...answersTo(first))
      if (!first.state.deckLoading) moments.push(new Map(stored))
    }
    await first.wait()

    for (const moment of moments) {
      for (const [key, text] of moment) stored.set(key, text)
      const later = visit()
      expect(isHubMatch(later.state)).toBe(true)
      for (await later.wait(); later.player.turn < 3; await later.wait()) later.send(...answersTo(later))
      expect(sizesOf(later)).toEqual(sizesOf(first))
    }
  })

  test('restores a consistent match even if the browser had no room for some saves', async () => {
    const first = visit()
    first.send(fromHub('first'))
    await first.wait()
    const kept = new Map(stored)
    vi.spyOn(storage, 'setItem').mockImplementation((key, text) => {
      if (text.length > 1000 && text !== kept.get(key)) throw new DOMException('Full', 'QuotaExceededError')
      return stored.set(key, text)
    })
    first.send({ type: 'drawN', n: 1 }, { type: 'switchTurnOwner' }, { type: 'drawN', n: 1 })
    expect(stored).toEqual(kept)
    expect(first.toasts.filter((text) => text.includes("can't be saved"))).toHaveLength(1)
    vi.mocked(storage.setItem).mockRestore()
    first.send({ type: 'setBoardSetting', setting: 'autoAddDon', on: false })
    expect(visit().state).toMatchObject({ boards: first.state.boards, turnOwner: 'enemy' })
  })

  test('restores an Event to the hand if it was still being resolved', async () => {
    const data = {
      Gift: { type: 'EVENT', cost: 1, effect: "[Main] K.O. up to 1 of your opponent's Characters." },
    }
    const player = { hand: cards('Gift'), dons: activeDons(1) }
    const game = createTestGame({ data, player, state: { hydrated: true } })
    game.send({ type: 'setPhase', phase: 'main' }, { type: 'playEvent', uid: 'Gift' })
    expect(game.player.dons).toMatchObject([{ state: 'rested' }])
    expect(visit().player).toMatchObject({ hand: [{ uid: 'Gift' }], dons: [{ state: 'active' }] })
    game.send({ type: 'finishResolution' })
    expect(visit().player).toMatchObject({ trash: [{ uid: 'Gift' }], dons: [{ state: 'rested' }] })
  })

  test('replaces unreadable data and invalid preferences', () => {
    stored.set(STATE_KEY, '{broken').set(ENEMY_STATE_KEY, '7').set(SNAPS_KEY, '{}')
    stored.set(MATCH_META_KEY, '{"turnOwner":"nobody","revealEnemyHand":true}')
    stored.set('dozad:rules-mode', 'Strict').set('dozad:ai-style', 'wild').set('dozad:ai-auto-end', '')
    const { state } = visit()
    expect(state).toMatchObject({
      turnOwner: 'player',
      snapshots: [],
      view: { revealEnemyHand: true, hubOpen: true },
    })
    expect(state.preferences).toMatchObject({ rulesMode: 'assisted', aiStyle: 'wild', autoAiAfterEnd: false })
    expect(JSON.parse(stored.get(STATE_KEY)!)).toEqual(emptyBoard())
    expect([stored.get('dozad:rules-mode'), stored.has('dozad:pt-mode')]).toEqual(['assisted', false])
  })

  test('repairs an early save', () => {
    const saved = {
      donTotal: 2,
      donRested: 1,
      hand: [null, ...cards('Nami')],
      life: 5,
      phase: 'nap',
      extra: 1,
    }
    expect(migrateBoard(saved, () => 'id')).toEqual({
      ...emptyBoard(),
      hand: cards('Nami'),
      dons: [
        { id: 'id', state: 'rested' },
        { id: 'id', state: 'active' },
      ],
      extra: 1,
    })
  })

  test.each([true, false])(
    'keeps a stored admin mode until the roles are known (an admin: %s)',
    (isAdmin) => {
      stored.set('dozad:app-mode', 'admin')
      const game = visit()
      expect([isAdminMode(game.state), stored.get('dozad:app-mode')]).toEqual([false, 'admin'])
      game.send({ type: 'setRoles', isAdmin }, { type: 'setAppMode', mode: 'admin' })
      expect([isAdminMode(game.state), stored.get('dozad:app-mode')]).toEqual([
        isAdmin,
        isAdmin ? 'admin' : 'play',
      ])
    },
  )
})

test('a deck handed over by the builder is loaded once, even if React mounts the page twice', async () => {
  const handedOver = [{ name: 'From the builder', list: deck('Luffy').list }]
  const game = visit({ takeHandedOverDeck: () => handedOver.pop() ?? null })
  game.leave()
  game.open()
  await game.wait()
  expect([game.player.deckName, game.player.deck.length]).toEqual(['From the builder', 20])
  expect([game.state.view.hubOpen, canCloseHub(game.state)]).toEqual([false, true])
  expect(game.toasts).toEqual(['Deck loaded successfully.'])
})

test("leaving the page ends the opponent's turn, and logs the attack that it had declared", async () => {
  const game = createTestGame({ state: { hydrated: true } })
  const leave = game.open()
  game.send({ type: 'runAiTurn' })
  while (!game.state.pendingDefense) await game.wait(50)
  leave()
  expect(getAttackDecisions()).toMatchObject([{ source: 'solo', attacker: 'Kaido', executed: true }])

  const { boards } = game.state
  game.send({ type: 'drawN', n: 1 })
  await game.wait()
  expect(game.state.boards).toBe(boards)
})

test.each([
  [['portrait'], ['Landscape recommended']],
  [['portrait', 'landscape', 'portrait'], []],
] as const)('a phone in the layouts %j shows the messages %j', async (layouts, toasts) => {
  const game = visit()
  for (const layout of layouts) game.send({ type: 'enterLayout', layout })
  await game.wait()
  expect([game.toasts, game.state.view.enemyCollapsed]).toEqual([toasts, layouts.length === 1])
})
