// The controls that the card picker offers for one of the player's cards.
import { countAttachedDon, hasTiming } from '@/lib/dozad-keywords'
import { extractTriggerText } from '@/lib/dozad-prompts'
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'
import type { BoardCard, DonCard, Zone } from '@/lib/simulator/engine/board'
import { costOf, dataOf, isOfType } from '../card-data'
import type { Command } from '../commands/command'
import { countDons } from '../selectors'
import type { PlaytestState } from '../state'
import { type Control, type ControlGroup, offered } from './control'

export type PickedCard = Pick<PlaytestState, 'lookups'> & { card: BoardCard; from: Zone; dons: DonCard[] }

const move = ({ card, from }: PickedCard, to: Zone, bottom?: boolean): Command => ({
  type: 'moveCard',
  uid: card.uid,
  from,
  to,
  bottom,
})

export function listCardControls(picked: PickedCard): ControlGroup[] {
  const { from } = picked
  const effects = effectGroup(picked)
  return offered<ControlGroup>([
    (from === 'leader' || from === 'character') && { label: 'Combat', controls: combatControls(picked) },
    from === 'hand' && { label: 'Play', controls: playControls(picked) },
    from === 'life' && { label: 'Life', controls: lifeControls(picked) },
    (effects.controls.length > 0 || effects.note !== undefined) && effects,
  ])
}

function combatControls(picked: PickedCard): Control[] {
  const { uid, rested } = picked.card
  const { active } = countDons(picked.dons)
  const hasDon = countAttachedDon(picked.dons, uid) > 0
  const canBeKnockedOut = picked.from === 'character' && !isOfType(picked, picked.card, 'leader')
  return offered<Control>([
    !rested && { label: 'Attack → Choose Target', tone: 'main', command: { type: 'declareAttack', uid } },
    { label: rested ? 'Set Active' : 'Rest Card', command: { type: 'toggleRest', uid } },
    { label: `Attach +1 (${active})`, disabled: active < 1, command: { type: 'attachDon', uid, count: 1 } },
    { label: 'Attach +2', disabled: active < 2, command: { type: 'attachDon', uid, count: 2 } },
    hasDon && { label: 'Detach 1 → Active', command: { type: 'detachDon', uid, count: 1 } },
    hasDon && {
      label: 'Detach All → Rested',
      command: { type: 'detachDon', uid, all: true, asRested: true },
    },
    canBeKnockedOut && { label: 'K.O. → Trash', tone: 'danger', command: move(picked, 'trash') },
  ])
}

function playControls(picked: PickedCard): Control[] {
  const { card, dons } = picked
  const cost = costOf(picked, card) ?? 0
  const isEvent = isOfType(picked, card, 'event')
  const isStage = !isEvent && isOfType(picked, card, 'stage')
  return offered<Control>([
    isEvent && { label: 'Play Event', tone: 'main', command: { type: 'playEvent', uid: card.uid } },
    !isEvent && {
      label: 'Play to Character',
      tone: isStage ? undefined : 'main',
      command: move(picked, 'character'),
    },
    isStage && { label: 'Play to Stage', tone: 'main', command: move(picked, 'stage') },
    cost > 0 && {
      label: `Pay Cost (Rest ${cost})`,
      disabled: countDons(dons).active < cost,
      command: { type: 'payCost', n: cost },
    },
  ])
}

function lifeControls(picked: PickedCard): Control[] {
  const { uid, revealed } = picked.card
  const hasTriggerText = extractTriggerText(dataOf(picked, picked.card)?.effect) !== null
  return offered<Control>([
    { label: revealed ? 'Hide' : 'Peek', command: { type: 'peekLife', uid } },
    { label: 'Take to Hand', command: move(picked, 'hand') },
    hasTriggerText && {
      label: 'Reveal Trigger',
      command: { type: 'enqueueEffectPrompt', timing: 'Trigger', uid },
    },
    { label: 'Trash', tone: 'danger', command: move(picked, 'trash') },
  ])
}

const RESOLVABLE: [EffectTiming, string][] = [
  ['OnPlay', '[On Play]'],
  ['WhenAttacking', '[When Attacking]'],
  ['Trigger', '[Trigger]'],
  ['ActivateMain', '[Activate: Main]'],
  ['EndOfYourTurn', '[End of Your Turn]'],
  ['EndOfOpponentsTurn', "[End of Opponent's Turn]"],
]

function effectGroup(picked: PickedCard): ControlGroup {
  const { card, from } = picked
  const data = dataOf(picked, card)
  const hidesTrigger = from !== 'life' && hasTiming(data, 'Trigger')
  const timings = RESOLVABLE.filter(
    ([timing]) => hasTiming(data, timing) && !(timing === 'Trigger' && hidesTrigger),
  )
  return {
    label: 'Effects',
    controls: timings.map(([timing, tag]) => ({
      label: `Resolve ${tag}`,
      command: { type: 'enqueueEffectPrompt', timing, uid: card.uid },
    })),
    note: hidesTrigger ? '[Trigger] available only when activated from Life.' : undefined,
  }
}

const DESTINATIONS: [Zone, string][] = [
  ['hand', 'Move to Hand'],
  ['character', 'Move to Character'],
  ['stage', 'Move to Stage'],
  ['leader', 'Move to Leader'],
  ['life', 'Move to Life'],
  ['trash', 'Move to Trash'],
  ['removed', 'Move to Removed'],
]

export function listManualMoves(picked: PickedCard): Control[] {
  return [
    ...DESTINATIONS.filter(([to]) => to !== picked.from).map(([to, label]) => ({
      label,
      command: move(picked, to),
    })),
    { label: 'Move to Deck Top', command: move(picked, 'deck') },
    { label: 'Move to Deck Bottom', command: move(picked, 'deck', true) },
  ]
}
