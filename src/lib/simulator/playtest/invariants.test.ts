/*
 * Plays random matches and checks both boards after each step: no card may be lost or doubled, and
 * no area may overflow. `takeOneStep` mixes arbitrary controls, answers to the current question,
 * overrides and waiting. The game's chance and the choices both derive from the generated seed, so
 * a failing case can be replayed. At the end, the open questions are answered until none is left,
 * and the AI must then be idle.
 */
import * as fc from 'fast-check'
import { expect, test, vi } from 'vitest'
import type { BoardSide } from '@/lib/dozad-rules'
import { type Board, cardsIn, ZONES } from '@/lib/simulator/engine/board'
import { createChance } from '@/lib/simulator/engine/chance'
import { anyDeck, type TestDeck } from '@/lib/simulator/test-data/decks'
import { findFighter } from './card-data'
import type { Command } from './commands/command'
import { currentStep } from './effects/resolution'
import { currentQuestion } from './selectors'
import type { PlaytestState } from './state'
import { createTestGame } from './test-data/create-test-game'
import { answersOf } from './test-data/step-answers'

type Game = ReturnType<typeof createTestGame>

/** Returns a random option, or `undefined` if there are none. */
type Choose = <Option>(options: readonly Option[]) => Option

const SIDES: BoardSide[] = ['player', 'enemy']

/**
 * Returns a list, not a set, so that a card present twice shows up twice.
 */
const uidsOn = (board: Board) => ZONES.flatMap((zone) => cardsIn(board, zone)).map(({ uid }) => uid)

/**
 * Returns a random command that a control can send, whether or not the page would offer it at that moment.
 */
function anyControl({ boards }: PlaytestState, choose: Choose): Command {
  const side = choose(SIDES)
  // Listing `hand` twice and adding `character` makes these areas likelier.
  const from = choose([...ZONES, 'hand', 'hand', 'character'] as const)
  // An empty area yields no card, so commands are also sent with a uid that stands for a missing
  // card.
  const uid = choose(cardsIn(boards.player, from))?.uid ?? 'gone'
  const inHand = choose(boards.player.hand)?.uid ?? 'gone'
  const enemyUid = choose(cardsIn(boards.enemy, from))?.uid ?? 'gone'
  const donId = choose(boards.player.dons)?.id ?? 'gone'
  // The whole list is built before one command is chosen, so the inner choices use up random
  // numbers too. Adding or moving an entry therefore changes the match that a seed produces.
  // Repeated entries are drawn more often.
  return choose<Command>([
    { type: 'moveCard', uid, from, to: choose(ZONES), bottom: choose([true, false]) },
    { type: 'moveCard', uid, from, to: 'character' },
    { type: 'moveCard', uid, from, to: 'stage' },
    { type: 'playByType', uid: inHand },
    { type: 'playByType', uid: inHand },
    { type: 'dropItem', item: { kind: 'don', donId }, target: choose([`card:${uid}`, 'zone:don-rested']) },
    { type: 'attachDon', uid: choose([uid, enemyUid]), count: 2 },
    { type: 'detachDon', uid, all: true },
    { type: 'addDon', side, n: 2 },
    { type: 'removeDon', donId },
    { type: 'drawN', side, n: 2 },
    { type: 'mulligan', side },
    { type: 'toggleRest', side, uid: choose([uid, enemyUid]) },
    { type: 'declareAttack', uid: choose([uid, boards.player.leader?.uid ?? uid]) },
    { type: 'engageTarget', uid: choose([enemyUid, boards.enemy.leader?.uid ?? enemyUid]) },
    { type: 'enemyTrash', uid: enemyUid, zone: from },
    { type: 'enemyPlayFromHand', uid: enemyUid, to: choose(['character', 'stage', 'trash'] as const) },
    { type: 'enemyTakeLife' },
    { type: 'enqueueEffectPrompt', timing: choose(['OnPlay', 'ActivateMain', 'Trigger'] as const), uid },
    { type: choose(['refreshPhase', 'drawPhase', 'donPhase', 'switchTurnOwner'] as const) },
    { type: 'setPhase', phase: 'main' },
    { type: 'nextTurn' },
    { type: 'runAiTurn' },
    { type: 'setPreferences', rulesMode: choose(['sandbox', 'assisted', 'strict'] as const) },
  ])
}

/**
 * Returns a list because a defense takes several commands. It is empty if no question is open.
 */
function anyAnswer(state: PlaytestState, choose: Choose): Command[] {
  const { hand, character } = state.boards.player
  switch (currentQuestion(state)) {
    case 'defense':
      // The submission comes last because it answers the question that the toggles prepare. At
      // most one blocker is toggled, the first Character.
      return [
        { type: 'toggleDefenseCounter', uid: choose(hand)?.uid ?? 'gone' },
        ...character
          .slice(0, choose([0, 1]))
          .map(({ uid }) => ({ type: 'toggleDefenseBlocker', uid }) as const),
        { type: 'submitPlayerDefense', answer: choose(['defend', 'accept'] as const) },
      ]
    case 'confirm':
      return [{ type: 'answerConfirm', confirmed: true }]
    case 'replace':
      return [{ type: 'replaceCharacter', uid: choose(character)?.uid ?? 'gone' }]
    case 'prompt':
      return [{ type: 'handleEffectPromptAction', id: choose(state.effectPromptQueue[0]!.options).id }]
    case 'resolution':
      // Once no step is left, the resolution only has to be finished.
      return state.resolution && currentStep(state.resolution)
        ? [{ type: 'resolveStep', ...choose([...answersOf(state).values()]) }]
        : [{ type: 'finishResolution' }]
    case 'results':
      return [{ type: 'closeResults' }]
    default:
      return []
  }
}

async function takeOneStep(game: Game, choose: Choose): Promise<void> {
  // The repeats are weights: of 7 entries, 3 are controls, 2 answers, 1 an override and 1 a wait.
  const what = choose(['control', 'control', 'control', 'answer', 'answer', 'override', 'wait'])
  if (what === 'control') game.send(anyControl(game.state, choose))
  else if (what === 'answer') game.send(...anyAnswer(game.state, choose))
  else if (what === 'wait') await game.wait(choose([200, 900, 9000]))
  else {
    // The notice may be an old one whose override is outdated
    const override = choose(game.notices.flatMap(({ action }) => action ?? []))
    // Without any notice that has an action, this step does nothing.
    if (override) game.send(override.command)
  }
}

/**
 * Throws if a board breaks a rule. `dealt` must already be sorted, because only the board's own
 * uids are sorted here.
 */
function expectSound(board: Board, dealt: string[]): void {
  expect(uidsOn(board).sort().join()).toBe(dealt.join())
  const { character, stage, dons } = board
  // Each slice keeps what exceeds the limit: 5 Characters leave nothing, a sixth is reported. The
  // limits are 5 Characters, 1 stage and 10 DON!!.
  const overflow = [character.slice(5), stage.slice(1), dons.slice(10)].flat()
  // A DON!! is astray if it is attached but its card isn't found as a fighter, or if it isn't
  // attached yet still points to one.
  const astray = dons.filter(
    (don) => (don.state === 'attached') !== Boolean(findFighter(board, don.attachedToCardUid)),
  )
  // Comparing with an empty list makes a failure print the offending items.
  expect([...overflow, ...astray]).toEqual([])
}

async function startMatch(player: TestDeck, enemy: TestDeck, seed: number, choose: Choose): Promise<Game> {
  // Merges the lookups of both decks; the service returns them all, whatever it is asked for.
  const lookups = Object.fromEntries([...player.lookups, ...enemy.lookups])
  const game = createTestGame({
    preferences: {
      autoAiAfterEnd: choose([true, true, false]),
      aiProfile: choose(['normal', 'hard'] as const),
    },
    services: { chance: createChance(seed), lookUpCards: async () => lookups },
  })
  // Writes the deck as text with one copy of each code, the form in which `startMatch` takes it.
  const textOf = ({ entries }: TestDeck) => ({
    name: 'Deck',
    list: entries.map((code) => `1 ${code}`).join('\n'),
  })
  game.send({ type: 'startMatch', decks: { player: textOf(player), enemy: textOf(enemy) } })
  await game.wait(1000)
  return game
}

test('any match keeps each card once on its side, overflows no area and returns the turn', async () => {
  // The error spy still prints and is checked at the end, while warnings and logs are silenced.
  const failures = vi.spyOn(console, 'error')
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(console, 'log').mockImplementation(() => {})
  await fc.assert(
    fc.asyncProperty(anyDeck('OP01'), anyDeck('OP02'), fc.integer(), async (player, enemy, seed) => {
      // Inverting the bits gives the choices a seed of their own, apart from the game's: 5 becomes
      // -6.
      const { random } = createChance(~seed)
      // For an empty list the index is 0 and the result `undefined`, which the `!` hides from the
      // type. Callers whose list may be empty use `?.` or test the result.
      const choose: Choose = (options) => options[Math.floor(random() * options.length)]!
      const game = await startMatch(player, enemy, seed, choose)
      // Taken after the deal, as the reference for every later check.
      const dealt = { player: uidsOn(game.player).sort(), enemy: uidsOn(game.enemy).sort() }
      // Without this, a deal that failed and left the board empty could pass the later
      // comparisons.
      expect(dealt.enemy).toHaveLength(enemy.entries.length)

      for (let step = 0; step < 300; step++) {
        await takeOneStep(game, choose)
        for (const side of SIDES) expectSound(game.state.boards[side], dealt[side])
      }
      // Waits before each look at the question, since pending work may raise a new one after an
      // answer.
      for (await game.wait(); currentQuestion(game.state); await game.wait())
        game.send(...anyAnswer(game.state, choose))
      expect(game.state.aiThinking).toBe(false)
      expect(failures).not.toHaveBeenCalled()
    }),
    { numRuns: 60 },
  )
})
