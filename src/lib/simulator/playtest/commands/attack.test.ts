/*
 * Plays whole attacks through the game's commands and checks what the player would see: log,
 * toasts, zones and the winner. A shared helper selects an attacker and taps a target, after which
 * the attack is resolved without further input. A table covers the ways it can end, from counters
 * and blockers to missing power data.
 */
import { expect, test } from 'vitest'
import { summarizeMatch } from '../selectors'
import { cards, createTestGame, type Scene, uidsIn } from '../test-data/create-test-game'

const rested = (uid: string) => cards(uid).map((card) => ({ ...card, rested: true }))
/**
 * With this setting, the enemy doesn't defend: below, Wall stays out of the fight and the Leader
 * takes the damage.
 */
const UNDEFENDED = { aiCounterMode: 'manual' } as const

/**
 * Zoro is the player's only Character unless the scene brings its own `player`, which replaces
 * this one completely.
 */
function attack(attacker: string, target: string, scene: Scene = {}) {
  const game = createTestGame({ player: { character: cards('Zoro') }, ...scene })
  game.send({ type: 'declareAttack', uid: attacker }, { type: 'engageTarget', uid: target })
  return game
}

test('an attack with equal power takes a Life, and the log lists each step in order', () => {
  const game = attack('Luffy', 'Kaido')
  // A log entry can span several lines. Only the first line of each is compared here.
  expect(game.log.map((line) => line.split('\n')[0])).toEqual([
    'Luffy ready to attack — choose target',
    'Luffy attacked Enemy Leader. Base 5000 + 0 DON!! = 5000 vs 5000.',
    '[defense value]',
    '[enemy defense check]',
    'Attack success — Luffy 5000 vs Enemy Leader 5000.',
    'Luffy dealt 1 damage → Enemy Leader. Life remaining: 0.',
    'Enemy Leader took 1 damage (life → hand)',
  ])
  // A tie goes to the attacker, so at 5000 against 5000 the defender needs 1000 more to hold.
  expect(game.log[3]).toContain('no counters available: enemy hand is empty\ncounter needed: +1000')
  expect([game.player.leader?.rested, game.enemy.hand.length, game.state.attackerSel]).toEqual([
    true,
    1,
    null,
  ])
  expect(summarizeMatch(game.state).telemetry.lifeDamageDealt).toBe(1)
})

test('a Double Attack with Banish trashes the last Life and wins with its second hit', () => {
  const game = attack('Zoro', 'Kaido', {
    data: {
      Zoro: {
        power: 6000,
        effect: "[Double Attack] [Banish] [When Attacking] K.O. up to 1 of your opponent's Characters.",
      },
    },
  })
  // The enemy has one Life. The first hit trashes it because of Banish, and the second finds none
  // left and wins.
  expect(game.state.effectPromptQueue).toEqual([])
  expect([game.enemy.trash.length, game.state.matchWinner, game.state.matchEndReason]).toEqual([
    1,
    'player',
    'life-zero',
  ])
  // Conceding after the match has ended must not change the winner.
  game.send({ type: 'concede' })
  expect(game.state.matchWinner).toBe('player')
})

// Columns: the target, the scene, the last toast, and the uids in the enemy's trash. In the first
// row, the Leader's 5000 needs both counters: with one it ties Zoro's 6000 and still loses, with
// two it reaches 7000. A blocker with 0 power is fought as usual, because 0 is a known power,
// unlike Blank's missing one.
test.each<[string, Scene, string, string[]]>([
  [
    'Kaido',
    { enemy: { hand: cards('Nami#1', 'Nami#2') } },
    'Enemy blocked your attack (+2000)',
    ['Nami#1', 'Nami#2'],
  ],
  ['Kaido', { enemy: { character: cards('Wall') } }, 'Enemy Wall blocked your attack', []],
  [
    'Kaido',
    { data: { Wall: { power: 6000, effect: '[Blocker]' } }, enemy: { character: cards('Wall') } },
    "Enemy blocker K.O.'d (6000 vs 6000)",
    ['Wall'],
  ],
  [
    'Kaido',
    { data: { Wall: { power: 0, effect: '[Blocker]' } }, enemy: { character: cards('Wall') } },
    "Enemy blocker K.O.'d (0 vs 6000)",
    ['Wall'],
  ],
  [
    'Kaido',
    { enemy: { character: cards('Wall') }, preferences: UNDEFENDED },
    'Enemy Leader took 1 damage · life 0',
    [],
  ],
  ['Nami', { enemy: { character: rested('Nami') } }, "Nami K.O.'d → Trash", ['Nami']],
  ['Wall', { enemy: { character: rested('Wall') } }, 'Attack failed (6000 < 7000)', []],
  [
    'Blank',
    { enemy: { character: rested('Blank') } },
    'Missing power data: Blank. Cannot resolve combat.',
    [],
  ],
  ['Nami', { enemy: { character: cards('Nami') } }, 'Select a glowing enemy target.', []],
])('Zoro attacks %s (%#)', (target, scene, toast, trash) => {
  const game = attack('Zoro', target, scene)
  expect([game.toasts.at(-1), uidsIn(game.enemy, 'trash')]).toEqual([toast, trash])
})

test("Hard's blocks add up in its telemetry", () => {
  const game = attack('Zoro', 'Kaido', {
    enemy: { character: cards('Wall') },
    preferences: { aiProfile: 'hard' },
  })
  // Compares only the listed counters, whereas the trail below must match completely and in order.
  expect(game.state.hardBlockerTelemetry).toMatchObject({ blockersSeen: 1, blockersSacrificed: 1 })
  expect(game.state.aiDecisionTrail.map(({ action }) => action)).toEqual(['block with Wall', 'hard:m4:none'])
})
