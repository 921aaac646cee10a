import type { StepCondition } from '@/lib/simulator/effect-text/conditions'

/** Which cards a step may pick. An empty filter accepts every card. */
export interface TargetFilter {
  cardType?: CardType
  subtype?: string
  subtypeAny?: string[]
  color?: CardColor
  maxCost?: number
  /** If it equals `maxCost`, the cost is exact. */
  minCost?: number
  /** The printed cost: exact, or a maximum if `maxCost` is set, too. */
  baseCost?: number
  maxPower?: number
  minPower?: number
  /** A keyword that the card's own text must contain in brackets. */
  requiresKeyword?: string
  /** The first of `excludeNames` when both are set. */
  excludeName?: string
  excludeNames?: string[]
  /** Cards with these names qualify, whatever the other fields say. */
  orNames?: string[]
  restedOnly?: boolean
  cardTypeAny?: LeaderOrCharacter[]
  minDonAttached?: number
}

export type CardType = 'character' | 'event' | 'stage'
export type CardColor = 'black' | 'blue' | 'red' | 'green' | 'yellow' | 'purple' | 'white'
export type LeaderOrCharacter = 'leader' | 'character'

/** "owner" is the side whose card carries the effect. */
export type Side = 'owner' | 'opponent'
export type AnySide = Side | 'any'
export type End = 'top' | 'bottom'
export type CardState = 'rested' | 'active'

export type Duration = 'endOfTurn' | 'endOfYourTurn' | 'endOfOpponentsTurn' | 'thisBattle' | 'permanent'

interface Lasting {
  duration: Duration
  /** The duration in words, for the player. */
  durationLabel: string
}

export type Keyword = 'Rush' | 'Blocker' | 'Banish' | 'Double Attack'

/**
 * The fields that each kind of step adds to `StepBase`. `n` is the printed count, even after "up to"; `upTo`
 * is a maximum (99 means all).
 */
export interface StepFields {
  /** A clause that no matcher recognises; the player resolves it by hand. */
  raw: { text: string }
  conditionCheck: { text: string; condition: StepCondition }
  /** `optionLabels` contains the text of each of the `options`, in the same order. */
  chooseOne: { options: GuidedStep[][]; optionLabels: string[] }

  drawCards: { n: number }
  deckLook: { n: number; mode: 'look' | 'reveal' }
  /** `restDestination` is "shuffle" if the card says "trash the rest", else "bottom". */
  searchDeckToHand: {
    lookAt: number
    addUpTo: number
    filter: TargetFilter
    restDestination: 'bottom' | 'shuffle'
  }
  deckTopToTrash: { n: number; targetSide: Side }
  revealAndPlay: { n: number; cardType: CardType | 'any'; maxCost?: number }

  deckTopToLife: { n: number; allowUpTo: boolean }
  lifeTopToTrash: { n: number; targetSide: Side }
  lifeToHand: { allowTop: boolean; allowBottom: boolean }
  handToLife: { upTo: number; destination: End }
  revealTopLife: { n: number }
  /** With "either", the player chooses whose Life cards to look at. */
  peekLife: { n: number; targetSide: Side | 'either'; canReorder: boolean; addToHand: boolean }
  opponentLifeToHand: { n: number; position: End }
  lifeToFaceUp: { n: number; targetSide: Side }
  dealDamage: { n: number; targetSide: 'opponent' }

  trashFromHand: { n: number; targetSide: 'your' | 'opponent' }
  playFromHand: {
    upTo: number
    maxCost?: number
    maxPower?: number
    subtype?: string
    subtypeAny?: string[]
    cardType: 'character' | 'any'
    hasTrigger?: true
    excludeName?: string
  }
  /** `costScope` tells which cost the filter's `maxCost` applies to. */
  activateEventFromHand: { upTo: number; filter: TargetFilter; costScope: 'base' | 'current' }
  playThisCard: { source: 'trigger'; destination: 'characterArea'; state: CardState }

  /** `resolution` contains the state in which each pick enters play, in the order of the picks. */
  multiRecruit: {
    selections: { upTo: number; filter: TargetFilter; source: 'trash' }[]
    resolution: CardState[]
  }
  /** Without a `source`, the cards come from the trash. */
  playFromTrash: {
    upTo: number
    filter: TargetFilter
    enterState: CardState | 'default'
    rested: boolean
    source?: 'trash' | 'hand' | 'handOrTrash'
  }
  addCardFromTrashToHand: { upTo: number; filter: TargetFilter }
  selectFromTrashPlayOrLife: { upTo: number; filter: TargetFilter; lifePosition: End }

  giveRestedDon: { upTo: number }
  attachDon: { n: number; state: CardState }
  restDon: { n: number }
  returnDon: { n: number }
  setActiveDon: { n: number; targetSide: 'owner' }
  delayedRestOpponentDon: {
    n: number
    when: 'opponentNextRefresh' | 'opponentNextMainPhase' | 'opponentNextEndPhase'
  }
  giveOpponentDon: {
    upTo: number
    sourceArea: 'costArea' | 'restedDon'
    targetSide: Side
    targetCategory: LeaderOrCharacter | 'either'
  }

  koCharacter: {
    upTo: number
    targetSide: AnySide
    maxCost?: number
    maxPower?: number
    restedOnly?: true
  }
  bounceToHand: {
    upTo: number
    targetSide: AnySide
    maxCost?: number
    minCost?: number
    subtype?: string
    excludeSelf?: true
  } & ThisCard
  returnToDeck: {
    upTo: number
    targetSide: AnySide
    destination: End | 'either'
  } & CostOrPowerBound &
    ThisCard
  bottomDeck: { upTo: number; targetSide: AnySide; filter: TargetFilter }
  moveCharacterToLife: {
    upTo: number
    maxCost?: number
    targetSide: AnySide
    destinationChoice: End | 'either'
    faceUp: true
  }

  rest: { upTo: number; targetSide: 'your' | 'opponent' } & ThisCard
  setActive: { upTo: number; targetSide: AnySide; filter: TargetFilter }
  setActiveCharacter: {
    upTo: number
    targetSide: Side
    maxBaseCost?: number
    subtype?: string
    target?: 'self'
  }
  preventRefresh: {
    upTo: number
    targetSide: Side
    targetCategory: 'character' | 'don'
    requireRested: boolean
    filter: TargetFilter
    when: 'ownerNextRefresh' | 'opponentNextRefresh'
  }
  cannotAttack: {
    upTo: number
    targetSide: AnySide
    cardTypeAny: LeaderOrCharacter[]
    window: 'thisTurn' | 'thisOpponentsTurn'
  }
  disableAttacker: {
    upTo: number
    maxCost?: number
    targetSide: AnySide
    duration: string
    expiresAt: 'endOfTurn' | 'ownerNextEndPhase' | 'opponentNextEndPhase'
  }

  modifyCost: {
    upTo: number
    targetSide: AnySide | 'self'
    delta: number
    subtype?: string
    allowLeader: boolean
  } & Lasting
  /** Has either `delta` or `setTo`. */
  modifyPower: {
    upTo: number
    targetSide: AnySide | 'self'
    delta?: number
    setTo?: number
    subtype?: string
    allowLeader: boolean
    leaderOnly: boolean
  } & Lasting
  /** `duration` is the card's own wording, or "this turn" if it has none. */
  setPower: { upTo: number; targetSide: Side; delta: number; duration: string; leaderOnly: boolean }
  copyPower: { targetSide: 'opponent'; useBasePower: boolean; duration: 'thisTurn' | 'thisBattle' }
  grantKeyword: {
    upTo: number
    targetSide: AnySide | 'self'
    keyword: Keyword
    leaderOnly: boolean
  } & Lasting
  negateEffect: {
    upTo: number
    targetSide: Side
    targetCategory: LeaderOrCharacter | 'leaderOrCharacter'
    duration: 'thisTurn'
  }

  /** Runs this card's effect of another timing again. */
  replayTiming: { timing: 'OnPlay' | 'OnKO' | 'OnAttack' | 'Trigger' | 'Activate' }
  /** A standing rule, or a choice of target whose action follows in the next clause. */
  passiveRule: { text: string }
}

interface ThisCard {
  selfOnly?: true
  leaderOnly?: true
}

export interface CostOrPowerBound {
  minCost?: number
  maxCost?: number
  minPower?: number
  maxPower?: number
}

export interface StepBase {
  /** Whether the player may decline the step. */
  optional: boolean
  /** 0 for `raw`, 1 for `conditionCheck`, else the value that the matcher assigns to the wording. */
  confidence: number
  /** The text that the step was parsed from. */
  raw: string
  condition?: StepCondition
  /** Whether the step runs only if the one right before it was executed. */
  requiresPrevious?: boolean
  /** The step's part in "cost: effect". */
  role?: 'prerequisite' | 'condition' | 'effect'
}

export type GuidedStepKind = keyof StepFields

export type StepOfKind<Kind extends GuidedStepKind> = { kind: Kind } & StepBase & StepFields[Kind]

/** One step of a card's effect. `kind` determines the other fields. */
export type GuidedStep = { [Kind in GuidedStepKind]: StepOfKind<Kind> }[GuidedStepKind]
