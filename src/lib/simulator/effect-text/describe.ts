/*
 * Turns a parsed step into one short line of English for display. `describeStep` picks the
 * function for the step's kind from `DESCRIPTIONS`, and that function assembles the line from the
 * small helpers at the end, which word sides, counts and limits alike for different kinds. Card
 * filters are worded by `describeFilter`. Nothing here changes a step or keeps state.
 */
import { capitalize } from '@/lib/base/capitalize'
import { pluralize } from '@/lib/base/pluralize'
import type { AnySide, GuidedStep, GuidedStepKind, StepOfKind } from '@/lib/simulator/effect-text/steps'
import { describeFilter } from '@/lib/simulator/effect-text/target-filter'

/**
 * TypeScript can't see that the function found under `step.kind` accepts this very step, hence the
 * cast. It holds because the type of `DESCRIPTIONS` ties each key to the step type of that kind.
 */
export function describeStep(step: GuidedStep): string {
  const describe = DESCRIPTIONS[step.kind] as (step: GuidedStep) => string
  return describe(step)
}

/** The names of the zones from which `playFromTrash` plays cards. */
export const PLAYED_FROM = { trash: 'Trash', hand: 'Hand', handOrTrash: 'Hand or Trash' }

/**
 * Returns the zone from which the step plays cards. For some wordings, the parser reads only the first zone of
 * "from your hand or trash".
 */
export const sourceOf = ({ source = 'trash', raw }: StepOfKind<'playFromTrash'>) =>
  /\bhand or trash\b/i.test(raw) ? 'handOrTrash' : source

/**
 * The mapped type requires an entry for each kind, so a new `GuidedStepKind` doesn't compile until
 * it has a description. The helpers are constants defined further down; that works because the
 * entries call them only when a step is described, not while the table is built.
 */
const DESCRIPTIONS: { [Kind in GuidedStepKind]: (step: StepOfKind<Kind>) => string } = {
  raw: (step) => shorten(step.text, 80),
  conditionCheck: (step) => `Condition: ${step.text}`,
  chooseOne: (step) => {
    // Options are numbered from 1 and cut shorter than other texts, since several share the line.
    const options = step.optionLabels.map((label, i) => `(${i + 1}) ${shorten(label, 40)}`)
    return `Choose one — ${options.join(' / ')}`
  },

  drawCards: (step) => `Draw ${cards(step.n)}`,
  deckLook: (step) => `${step.mode === 'reveal' ? 'Reveal' : 'Look at'} top ${step.n} of deck`,
  searchDeckToHand: (step) =>
    `Search top ${step.lookAt} of deck → add up to ${step.addUpTo} (${describeFilter(step.filter)})`,
  deckTopToTrash: (step) => `Trash top ${cards(step.n)} of ${sideOwn(step.targetSide)} deck`,
  // For `any`, the word is "card"; otherwise the type is capitalized, as in "if Character (cost ≤
  // 3), play it".
  revealAndPlay: (step) => {
    const card = step.cardType === 'any' ? 'card' : capitalize(step.cardType)
    return `Reveal top ${step.n} — if ${card}${costLimit(step)}, play it`
  },

  deckTopToLife: (step) => `Add${step.allowUpTo ? ' up to' : ''} ${cards(step.n)} from Deck to Life`,
  lifeTopToTrash: (step) => `Trash top ${side(step.targetSide)} Life card${times(step.n)}`,
  lifeToHand: (step) => {
    // A disallowed end becomes `false` and is filtered out, so the text reads "top", "bottom" or
    // "top or bottom".
    const ends = [step.allowTop && 'top', step.allowBottom && 'bottom'].filter(Boolean)
    return `Add ${ends.join(' or ')} Life card to hand`
  },
  handToLife: (step) =>
    `Add ${step.upTo === 1 ? '1 card' : `up to ${step.upTo} cards`} from Hand to ${step.destination} of Life`,
  revealTopLife: (step) => `Reveal top Life card${times(step.n)}`,
  peekLife: (step) => {
    // `either` is handled here because `sideOwn` has no wording for it.
    const whose = step.targetSide === 'either' ? "your or opponent's" : sideOwn(step.targetSide)
    // The notes are optional; without any, the brackets are left out as well.
    const notes = [step.canReorder && 'reorder', step.addToHand && '→ hand'].filter(Boolean)
    return `Look at top ${step.n} of ${whose} Life${notes.length > 0 ? ` (${notes.join(', ')})` : ''}`
  },
  opponentLifeToHand: (step) =>
    `Opponent moves ${step.n} ${step.position} Life card${step.n === 1 ? '' : 's'} to hand`,
  lifeToFaceUp: (step) =>
    `Turn ${step.n} top ${side(step.targetSide)} Life card${step.n === 1 ? '' : 's'} face-up`,
  dealDamage: (step) => `Deal ${step.n} damage to ${step.targetSide}`,

  trashFromHand: (step) =>
    `${step.targetSide === 'opponent' ? 'Opponent' : 'You'} trash ${cards(step.n)} from hand`,
  playFromHand: (step) => {
    // A list in `subtypeAny` takes precedence over the single `subtype`: Animal and Minks give
    // "{Animal} or {Minks}". An empty list gives an empty string, and then no trait is printed.
    const traits =
      step.subtypeAny?.map((trait) => `{${trait}}`).join(' or ') ?? (step.subtype && `{${step.subtype}}`)
    const type = step.cardType === 'character' ? ' Character' : ''
    const limits = `${costLimit(step)}${powerLimit(step)}${step.hasTrigger ? ' with [Trigger]' : ''}`
    return `Play up to ${step.upTo}${traits ? ` ${traits}` : ''}${type} card from hand${limits}`
  },
  activateEventFromHand: ({ upTo, filter, costScope }) => {
    const trait = filter.subtype ? ` [${filter.subtype}]` : ''
    // Compares with undefined so that a limit of 0 is still printed.
    const limit = filter.maxCost === undefined ? '' : ` (${costScope} cost ≤ ${filter.maxCost})`
    return `Activate up to ${upTo}${trait} Event from hand${limit}`
  },
  playThisCard: (step) => `Play this card${step.state === 'rested' ? ' (rested)' : ''}`,

  multiRecruit: (step) => {
    // `resolution` runs parallel to `selections`: the entry at the same index says how the picked
    // card enters. Where it has no entry, the text says "active".
    const picks = step.selections.map(
      ({ upTo, filter }, i) =>
        `(${i + 1}) up to ${upTo} ${describeFilter(filter)} → ${step.resolution[i] ?? 'active'}`,
    )
    return `Multi-recruit from Trash — ${picks.join(' + ')}`
  },
  playFromTrash: (step) => {
    // A single card needs no count, and the default state isn't mentioned, so the plain case reads
    // "Play from Trash — …".
    const count = step.upTo > 1 ? ` up to ${step.upTo}` : ''
    const state = step.enterState === 'default' ? '' : ` (${step.enterState})`
    // Uses `sourceOf` instead of `step.source`, so that "hand or trash" in the printed text wins
    // over the zone the parser stored.
    return `Play${count} from ${PLAYED_FROM[sourceOf(step)]}${state} — ${describeFilter(step.filter)}`
  },
  addCardFromTrashToHand: (step) => `Add from Trash to Hand — ${describeFilter(step.filter)}`,
  selectFromTrashPlayOrLife: (step) =>
    `From Trash — play or add to ${step.lifePosition} of Life (${describeFilter(step.filter)})`,

  giveRestedDon: (step) => `Give up to ${step.upTo} rested DON!!`,
  attachDon: (step) => `Attach ${step.n} ${step.state} DON!! from DON!! deck`,
  restDon: (step) => `Rest ${step.n} DON!!`,
  returnDon: (step) => `Return ${step.n} DON!! to DON!! deck`,
  setActiveDon: (step) => `Set ${step.n} DON!! active`,
  delayedRestOpponentDon: (step) => {
    // Typed by its keys: a new value of `step.when` without wording here is a compile error under
    // strict checks.
    const when = {
      opponentNextRefresh: 'next Refresh',
      opponentNextMainPhase: 'next Main Phase',
      opponentNextEndPhase: 'next End',
    }
    return `Rest ${step.n} opponent DON!! (${when[step.when]})`
  },
  giveOpponentDon: (step) => {
    // The DON!! and the card that receives it belong to the same side, so the word is used twice.
    const whose = sideOwn(step.targetSide)
    const source = step.sourceArea === 'restedDon' ? 'rested DON!!' : 'cost-area DON!!'
    return `Give up to ${step.upTo} ${whose} ${source} to ${whose} ${TARGET_CATEGORIES[step.targetCategory]}`
  },

  koCharacter: (step) =>
    `K.O. ${upToOrAll(step.upTo)} ${side(step.targetSide)}${step.restedOnly ? ' rested' : ''} Character${costLimit(step)}${powerLimit(step)}`,
  bounceToHand: (step) =>
    `Return up to ${step.upTo} ${side(step.targetSide)} Character${costLimit(step)} to owner's hand`,
  returnToDeck: (step) =>
    `Place ${side(step.targetSide)} Character${costLimit(step)} on ${ends(step.destination)} of owner's deck`,
  bottomDeck: (step) =>
    `Place up to ${step.upTo} ${sideOwn(step.targetSide)} Character on bottom of owner's deck — ${describeFilter(step.filter)}`,
  moveCharacterToLife: (step) =>
    `Move Character${costLimit(step)} to ${ends(step.destinationChoice)} of owner's Life (face-up)`,

  rest: (step) => `Rest up to ${step.upTo} ${step.targetSide} Character`,
  setActive: (step) =>
    `Set up to ${step.upTo} ${side(step.targetSide)} rested Character as active — ${describeFilter(step.filter)}`,
  setActiveCharacter: (step) => {
    // A card that sets itself active has no count, side or limit to show, so this comes before
    // they are read.
    if (step.target === 'self') return 'Set this card active'
    const limit = step.maxBaseCost === undefined ? '' : ` (base cost ≤ ${step.maxBaseCost})`
    return `Set up to ${step.upTo} ${side(step.targetSide)} Character${step.upTo === 1 ? '' : 's'}${limit} active`
  },
  preventRefresh: (step) => {
    // The plural follows `upTo`, so a step for "all" also reads "Characters".
    const what = `${step.targetCategory === 'don' ? 'DON!!' : 'Character'}${step.upTo === 1 ? '' : 's'}`
    const when = step.when === 'opponentNextRefresh' ? "opponent's next Refresh" : 'your next Refresh'
    // The cost limit sits in the step's filter here, not on the step itself as in `koCharacter`.
    return `${upToOrAll(step.upTo)} ${sideOwn(step.targetSide)}${step.requireRested ? ' rested' : ''} ${what}${costLimit(step.filter)} will not become active (${when})`
  },
  cannotAttack: (step) =>
    `Up to ${step.upTo} ${side(step.targetSide)} ${step.cardTypeAny.join('/')} cannot attack (${step.window === 'thisOpponentsTurn' ? 'opp turn' : 'this turn'})`,
  disableAttacker: (step) =>
    `Up to ${step.upTo} ${side(step.targetSide)} Character${costLimit(step)} cannot attack (${step.duration})`,

  modifyCost: (step) => `${subject(step.targetSide)} ${signed(step.delta)} cost (${step.durationLabel})`,
  // A step either sets the power or shifts it. `setTo` is compared with undefined because 0 is a
  // real value: "Set opponent Character power to 0". Without `setTo`, a missing `delta` reads as
  // 0.
  modifyPower: (step) =>
    step.setTo === undefined
      ? `${subject(step.targetSide)} ${signed(step.delta ?? 0)} power (${step.durationLabel})`
      : `Set ${subject(step.targetSide)} power to ${step.setTo} (${step.durationLabel})`,
  setPower: (step) =>
    `Give up to ${step.upTo} ${sideOwn(step.targetSide)} Character ${signed(step.delta)} power (${step.duration})`,
  copyPower: (step) =>
    `Copy ${step.useBasePower ? 'base ' : ''}power from selected ${side(step.targetSide)} Character (${step.duration})`,
  grantKeyword: (step) => `${subject(step.targetSide)} gains [${step.keyword}] (${step.durationLabel})`,
  negateEffect: (step) =>
    `Negate effect of up to ${step.upTo} ${sideOwn(step.targetSide)} ${TARGET_CATEGORIES[step.targetCategory]} (this turn)`,

  replayTiming: (step) => `Replay this card's [${step.timing}] effect`,
  passiveRule: (step) => `Passive: ${shorten(step.text, 70)}`,
}

const SIDES: Record<AnySide, string> = { opponent: 'opponent', owner: 'your', any: 'any' }
const side = (targetSide: AnySide) => SIDES[targetSide]
/**
 * Only "opponent" needs a possessive form; "your" and "any" already fit before a noun.
 */
const sideOwn = (targetSide: AnySide) => (targetSide === 'opponent' ? "opponent's" : SIDES[targetSide])

/**
 * Separate from `SIDES` because these steps can also target the card itself, and because `any`
 * becomes plain "Character" here.
 */
const SUBJECTS = {
  self: 'this Character',
  opponent: 'opponent Character',
  owner: 'your Character',
  any: 'Character',
}
const subject = (targetSide: keyof typeof SUBJECTS) => SUBJECTS[targetSide]

/**
 * `either` and `leaderOrCharacter` are two spellings of the same choice and share one text.
 */
const TARGET_CATEGORIES = {
  leader: 'Leader',
  character: 'Character',
  either: 'Leader/Character',
  leaderOrCharacter: 'Leader/Character',
}

const cards = (n: number) => pluralize(n, 'card')
/**
 * Silent for a single card; 2 gives " (×2)".
 */
const times = (n: number) => (n > 1 ? ` (×${n})` : '')
/**
 * An `upTo` of 99 or more stands for no limit: 98 reads "up to 98", 99 reads "all".
 */
const upToOrAll = (upTo: number) => (upTo >= 99 ? 'all' : `up to ${upTo}`)
const ends = (end: string) => (end === 'either' ? 'top/bottom' : end)
/**
 * Negative numbers bring their own minus sign, so only the plus is added: 1000 gives "+1000", -2
 * gives "-2", and 0 stays "0".
 */
const signed = (delta: number) => (delta > 0 ? `+${delta}` : `${delta}`)
/**
 * A text of exactly `length` characters stays whole. A longer one keeps `length` characters and
 * gains the ellipsis, so the result can be one longer than the limit.
 */
const shorten = (text: string, length: number) => (text.length > length ? `${text.slice(0, length)}…` : text)

/**
 * Accepts a step or a filter, as both can carry `maxCost`. The leading space belongs to the
 * result, so callers append it directly and get no stray space when there is no limit.
 */
const costLimit = ({ maxCost }: { maxCost?: number }) => (maxCost === undefined ? '' : ` (cost ≤ ${maxCost})`)
const powerLimit = ({ maxPower }: { maxPower?: number }) =>
  maxPower === undefined ? '' : ` (power ≤ ${maxPower})`
