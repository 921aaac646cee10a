import { describe, expect, test } from 'vitest'
import { countDons, currentQuestion } from '../selectors'
import { activeDons, cards, createTestGame, uidsIn } from '../test-data/create-test-game'
import type { Command } from './command'

const play = (uid: string): Command => ({ type: 'playByType', uid })
const FULL_AREA = cards('Nami#1', 'Nami#2', 'Nami#3', 'Nami#4', 'Nami#5')
const CHOICE = "K.O. up to 1 of your opponent's Characters."

describe('playing a card', () => {
  test('pays its cost and offers its effect', () => {
    const data = { Law: { cost: 2, effect: `[On Play] ${CHOICE}` } }
    const game = createTestGame({ data, player: { hand: cards('Law'), dons: activeDons(3) } })
    game.send(play('Law'))
    expect(game.player.character).toMatchObject([{ uid: 'Law', playedThisTurn: true }])
    expect(countDons(game.player.dons)).toMatchObject({ active: 1, rested: 2 })
    expect(game.log).toEqual(['Paid 2 DON!! for Law', 'Effect detected — Resolve [On Play] effect (Law)'])
  })

  test.each([
    ['sandbox', 'warning', undefined, ['Zoro']],
    ['assisted', 'error', 'Override', []],
    ['strict', 'error', undefined, []],
  ] as const)('without enough DON!!, in the %s mode', (rulesMode, tone, label, area) => {
    const game = createTestGame({
      player: { hand: cards('Zoro'), dons: activeDons(2) },
      preferences: { rulesMode },
    })
    game.send(play('Zoro'))
    expect(game.notices).toMatchObject([{ tone, text: 'Need 3 active DON!! to play Zoro (have 2).' }])
    expect([game.notices[0]!.action?.label, uidsIn(game.player, 'character')]).toEqual([label, area])
    expect(countDons(game.player.dons).active).toBe(2)
  })

  test('without automatic payment rests no DON!!, but needs them active', () => {
    const player = { hand: cards('Zoro#1', 'Zoro#2'), dons: activeDons(3), autoPayCost: false }
    const game = createTestGame({ player })
    game.send(play('Zoro#1'), { type: 'payCost', n: 3 }, play('Zoro#2'))
    expect(game.toasts).toEqual(['Rested 3 DON!! to pay cost.', 'Need 3 active DON!! to play Zoro (have 0).'])
  })

  test.each([
    ['Zoro', 'Zoro', 1],
    ['Blast', 'Blast', 1],
    ['Zoro', 'Nami', 0],
  ])('after "Pay Cost" for %s, playing %s leaves %i active DON!!', (paid, played, active) => {
    const data = { Blast: { type: 'EVENT', cost: 3 } }
    const game = createTestGame({ data, player: { hand: cards(played), dons: activeDons(4) } })
    game.send(
      { type: 'setView', picker: { uid: paid, from: 'hand' } },
      { type: 'payCost', n: 3 },
      play(played),
    )
    expect([game.player.hand, countDons(game.player.dons).active]).toEqual([[], active])
  })

  test('with an override asks for a replacement, but only while the card is in the hand', () => {
    const game = createTestGame({ player: { hand: cards('Zoro'), character: FULL_AREA } })
    game.send(play('Zoro'))
    const override = game.notices[0]!.action!.command
    game.send(override)
    expect(currentQuestion(game.state)).toBe('replace')
    game.send({ type: 'replaceCharacter', uid: 'Nami#2' }, override)
    expect(uidsIn(game.player, 'character')).toEqual(['Zoro', 'Nami#1', 'Nami#3', 'Nami#4', 'Nami#5'])
    expect(game.state.auditLog[0]).toMatchObject({ action: 'INSUFFICIENT_DON (override)', allowed: true })
    expect([game.state.overrideCount, currentQuestion(game.state)]).toEqual([2, null])
  })

  test.each<[string, Command, number, string[]]>([
    ['Zoro', { type: 'cancelReplace' }, 3, []],
    ['Zoro', { type: 'replaceCharacter', uid: 'Nami#1' }, 0, ['Nami#1']],
    ['Ship#new', { type: 'answerConfirm', confirmed: false }, 3, []],
    ['Ship#new', { type: 'answerConfirm', confirmed: true }, 2, ['Ship#old']],
  ])('%s into a full area, answered %j, leaves %i DON!!', (uid, answer, active, trash) => {
    const player = { hand: cards(uid), character: FULL_AREA, stage: cards('Ship#old'), dons: activeDons(3) }
    const game = createTestGame({ player })
    game.send(play(uid), answer)
    expect([countDons(game.player.dons).active, uidsIn(game.player, 'trash')]).toEqual([active, trash])
    expect(game.player.hand).toHaveLength(1 - trash.length)
  })
})

describe('an Event', () => {
  const data = { Blast: { type: 'EVENT', cost: 2, effect: `[Main] ${CHOICE}` } }

  test.each([
    play('Blast'),
    {
      type: 'dropItem',
      item: { kind: 'card', uid: 'Blast', from: 'hand' },
      target: 'zone:character',
    } as const,
  ])('stays in the hand while it is resolved, and then tops the trash (%j)', (command) => {
    const game = createTestGame({
      data,
      player: { hand: cards('Blast'), trash: cards('Nami'), dons: activeDons(2) },
    })
    game.send(command)
    expect(game.state.resolution?.request).toMatchObject({ timing: '[Event]', effectText: CHOICE })
    expect(uidsIn(game.player, 'hand')).toEqual(['Blast'])
    game.send({ type: 'closeResolution' }, { type: 'closeResolution' })
    expect(uidsIn(game.player, 'trash')).toEqual(['Blast', 'Nami'])
    expect(game.log).toEqual(['Played Event: Blast', 'Blast → Trash'])
  })

  test('is refused without enough DON!!, even in the sandbox', () => {
    const player = { hand: cards('Blast'), dons: activeDons(1) }
    const game = createTestGame({ data, player, preferences: { rulesMode: 'sandbox' } })
    game.send(play('Blast'))
    expect([game.toasts, game.log]).toEqual([['Need 2 active DON!! (have 1).'], []])
  })
})

test('a Trigger can send its card to the trash, unless the card has moved since then', () => {
  const data = { Trap: { effect: `[Trigger] ${CHOICE}` } }
  const game = createTestGame({ data, player: { life: cards('Trap#1', 'Trap#2') } })
  for (const uid of ['Trap#1', 'Trap#2']) game.send({ type: 'moveCard', uid, from: 'life', to: 'hand' })
  game.send({ type: 'moveCard', uid: 'Trap#2', from: 'hand', to: 'removed' })
  game.send(
    { type: 'handleEffectPromptAction', id: 'trash' },
    { type: 'handleEffectPromptAction', id: 'trash' },
  )
  expect([uidsIn(game.player, 'trash'), uidsIn(game.player, 'removed')]).toEqual([['Trap#1'], ['Trap#2']])
})

test.each(['hand', 'trash'] as const)('a Life card that was only revealed goes to the %s', (to) => {
  const data = { Trap: { effect: `[Trigger] ${CHOICE}` } }
  const game = createTestGame({ data, player: { life: cards('Trap') } })
  game.send({ type: 'enqueueEffectPrompt', timing: 'Trigger', uid: 'Trap' })
  game.send({ type: 'handleEffectPromptAction', id: to })
  expect([uidsIn(game.player, to), game.state.effectPromptQueue]).toEqual([['Trap'], []])
})

test('a DON!! is dragged from card to card, and comes back rested when its card leaves', () => {
  const game = createTestGame({
    player: { character: cards('Zoro'), dons: [{ id: 'don', state: 'rested' }] },
  })
  for (const target of ['card:Luffy', 'card:Kaido', 'card:Zoro', 'card:Zoro']) {
    game.send({ type: 'dropItem', item: { kind: 'don', donId: 'don' }, target })
  }
  game.send({
    type: 'dropItem',
    item: { kind: 'card', uid: 'Zoro', from: 'character' },
    target: 'zone:trash',
  })
  expect(game.log).toEqual([
    'Attached +1 DON!! → Luffy',
    'Detached 1 DON!! ← Luffy (active)',
    'Attached +1 DON!! → Zoro',
    'K.O. — Zoro → Trash',
  ])
  expect(game.player.dons).toEqual([{ id: 'don', state: 'rested' }])
  expect(game.toasts).toEqual(['Attached DON!! returned rested (1).'])
})
