/** The condition under which a step runs. `raw` is its text. */
export type StepCondition = { raw: string } & (
  | { kind: CountedCondition; n: number }
  | { kind: 'hasCharacterWithTrait'; trait: string; n: number }
  | { kind: 'leaderHasTrait'; trait: string }
  | { kind: 'leaderIsName'; names: string[] }
  | { kind: 'leaderIsMulticolored' | 'yourDonLeqOpponentDon' | 'deckIsEmpty' | 'previousStepExecuted' }
  /** Contains conditions of any other kind, never another `all`. */
  | { kind: 'all'; conditions: StepCondition[] }
  /** A condition that the parser doesn't understand, so the player has to decide it. */
  | { kind: 'raw' }
)

/**
 * The bound `n` is inclusive in both directions. A new kind needs a case in `evaluateCondition`
 * and in `describeCondition`.
 */
type CountedCondition =
  | 'lifeAtMost'
  | 'lifeAtLeast'
  | 'opponentLifeAtMost'
  | 'opponentLifeAtLeast'
  | 'yourDonAtMost'
  | 'yourDonAtLeast'
  | 'opponentDonAtMost'
  | 'opponentDonAtLeast'
  | 'opponentHandAtLeast'
  | 'yourFaceUpLifeAtLeast'
  | 'yourCharactersAtLeast'
  | 'opponentCharactersAtLeast'

export type StepConditionKind = StepCondition['kind']

/** What is known about the board. A condition that needs a missing field stays undecided. */
export interface ConditionContext {
  /**
   * The one required field, so the conditions on your own Life are always decided.
   */
  yourLifeCount: number
  opponentLifeCount?: number
  /**
   * For this list and `leaderColors`, an empty array counts as unknown, just like a missing one.
   */
  leaderFamilies?: string[]
  leaderName?: string
  leaderColors?: string[]
  yourCharactersCount?: number
  opponentCharactersCount?: number
  /** The traits of each of the owner's Characters. */
  yourCharacterTraits?: string[][]
  /**
   * Leave a count out if it isn't known: 0 is taken as a fact and can make a condition fail.
   */
  yourDonCount?: number
  opponentDonCount?: number
  opponentHandCount?: number
  deckSize?: number
  yourFaceUpLifeCount?: number
  /** "executed", or any other string if the previous step didn't run. */
  previousOutcome?: string
}

/** Joins two conditions into one flat `all`. */
export function andCondition(a: StepCondition, b?: StepCondition): StepCondition {
  if (!b) return a
  // Unpacks an existing `all`, so that joining A AND B with C gives three parts side by side
  // instead of a nested `all`.
  const parts = (condition: StepCondition) => (condition.kind === 'all' ? condition.conditions : [condition])
  return { kind: 'all', conditions: [...parts(a), ...parts(b)], raw: `${a.raw} AND ${b.raw}` }
}

/** Returns the condition for a step that follows a `conditionCheck`. */
export function ifConditionPassed(): StepCondition {
  // Shares its kind with "if you do", so it is decided by `previousOutcome` in the same way.
  return { kind: 'previousStepExecuted', raw: 'if the condition passed' }
}

/** Returns whether the condition is met, or `null` if the context doesn't contain enough to decide. */
export function evaluateCondition(
  condition: StepCondition | undefined,
  context: ConditionContext,
): boolean | null {
  // A step without a condition may run, so this is `true` and not `null`.
  if (!condition) return true
  switch (condition.kind) {
    case 'lifeAtMost':
      return isAtMost(context.yourLifeCount, condition.n)
    case 'lifeAtLeast':
      return isAtLeast(context.yourLifeCount, condition.n)
    case 'opponentLifeAtMost':
      return isAtMost(context.opponentLifeCount, condition.n)
    case 'opponentLifeAtLeast':
      return isAtLeast(context.opponentLifeCount, condition.n)
    case 'yourDonAtMost':
      return isAtMost(context.yourDonCount, condition.n)
    case 'yourDonAtLeast':
      return isAtLeast(context.yourDonCount, condition.n)
    case 'opponentDonAtMost':
      return isAtMost(context.opponentDonCount, condition.n)
    case 'opponentDonAtLeast':
      return isAtLeast(context.opponentDonCount, condition.n)
    case 'opponentHandAtLeast':
      return isAtLeast(context.opponentHandCount, condition.n)
    case 'yourFaceUpLifeAtLeast':
      return isAtLeast(context.yourFaceUpLifeCount, condition.n)
    case 'yourCharactersAtLeast':
      return isAtLeast(context.yourCharactersCount, condition.n)
    case 'opponentCharactersAtLeast':
      return isAtLeast(context.opponentCharactersCount, condition.n)
    case 'yourDonLeqOpponentDon':
      // `isAtMost` handles a missing first count itself, but its bound must be a number, so the
      // opponent's count is checked here. Equal counts, such as 3 and 3, meet the condition.
      if (context.opponentDonCount === undefined) return null
      return isAtMost(context.yourDonCount, context.opponentDonCount)
    case 'deckIsEmpty':
      // A deck can't hold fewer than 0 cards, so "at most 0" means empty, and an unknown size
      // still gives `null`.
      return isAtMost(context.deckSize, 0)
    case 'leaderIsMulticolored':
      // One known color gives `false`, two or more give `true`.
      return context.leaderColors?.length ? context.leaderColors.length >= 2 : null
    case 'leaderHasTrait':
      return context.leaderFamilies?.length ? hasTrait(context.leaderFamilies, condition.trait) : null
    case 'leaderIsName': {
      if (!context.leaderName) return null
      const leader = normalizeLeaderName(context.leaderName)
      // Names must be equal after normalizing; unlike a trait, a part of the name isn't enough.
      return condition.names.some((name) => normalizeLeaderName(name) === leader)
    }
    case 'hasCharacterWithTrait': {
      // Without trait lists `having` is `undefined`, and the result is `null`. An empty outer list
      // is a known board without Characters: it counts as 0. A Character counts once, however many
      // of its traits match.
      const having = context.yourCharacterTraits?.filter((traits) => hasTrait(traits, condition.trait))
      return isAtLeast(having?.length, condition.n)
    }
    case 'previousStepExecuted':
      // Any outcome other than "executed", such as "skipped", fails the condition; no outcome
      // leaves it open.
      return context.previousOutcome ? context.previousOutcome === 'executed' : null
    case 'all': {
      const results = condition.conditions.map((part) => evaluateCondition(part, context))
      // Must come before the check for `null`: one failed part settles the whole, whatever the
      // unknown parts turn out to be. `classifyEffect` drops steps on `false` alone, so the other
      // order would keep steps that can't run.
      if (results.includes(false)) return false
      return results.includes(null) ? null : true
    }
    case 'raw':
      return null
  }
}

/**
 * Comparing `undefined` with a number gives `false`, which would pass for a known failure, so a
 * missing count is caught first.
 */
const isAtMost = (count: number | undefined, n: number) => (count === undefined ? null : count <= n)
const isAtLeast = (count: number | undefined, n: number) => (count === undefined ? null : count >= n)

/** "Revolutionary Army Crew" also counts as "Revolutionary Army". */
function hasTrait(traits: string[], trait: string): boolean {
  // The wanted trait may be any part of the card's trait, ignoring case: "Navy" is found in
  // "former navy". The reverse doesn't hold, so a card with "Navy" doesn't meet "former navy".
  const wanted = trait.trim().toLowerCase()
  return traits.some((each) => each.trim().toLowerCase().includes(wanted))
}

/** "Monkey D. Luffy" and "Monkey.D.Luffy" are one Leader. */
export function normalizeLeaderName(name: string): string {
  // Drops white space and full stops only, so both spellings become "monkeydluffy", while hyphens
  // and apostrophes still tell names apart.
  return name.toLowerCase().replace(/[\s.]/g, '')
}

/**
 * Words the condition from its kind and values, so differently written clauses read alike. `raw`
 * is used only for conditions that the parser didn't understand.
 */
export function describeCondition(condition: StepCondition): string {
  switch (condition.kind) {
    case 'lifeAtMost':
      return `If you have ${condition.n} or less Life`
    case 'lifeAtLeast':
      return `If you have ${condition.n} or more Life`
    case 'opponentLifeAtMost':
      return `If opponent has ${condition.n} or less Life`
    case 'opponentLifeAtLeast':
      return `If opponent has ${condition.n} or more Life`
    case 'yourDonAtMost':
      return `If you have ${condition.n} or fewer DON!!`
    case 'yourDonAtLeast':
      return `If you have ${condition.n}+ DON!!`
    case 'opponentDonAtMost':
      return `If opponent has ${condition.n} or fewer DON!!`
    case 'opponentDonAtLeast':
      return `If opponent has ${condition.n}+ DON!!`
    case 'opponentHandAtLeast':
      return `If opponent has ${condition.n}+ cards in hand`
    case 'yourFaceUpLifeAtLeast':
      return condition.n === 1
        ? 'If you have a face-up Life card'
        : `If you have ${condition.n}+ face-up Life cards`
    case 'yourCharactersAtLeast':
      return `If you have ${condition.n}+ Characters`
    case 'opponentCharactersAtLeast':
      return `If opponent has ${condition.n}+ Characters`
    case 'yourDonLeqOpponentDon':
      return "If your DON!! on field ≤ opponent's DON!! on field"
    case 'deckIsEmpty':
      return 'If your deck has 0 cards'
    case 'leaderIsMulticolored':
      return 'If Leader is multicolored'
    case 'leaderHasTrait':
      return `If Leader has {${condition.trait}}`
    case 'leaderIsName':
      return `If Leader is ${condition.names.map((name) => `[${name}]`).join(' / ')}`
    case 'hasCharacterWithTrait':
      return condition.n === 1
        ? `If you have a {${condition.trait}} Character`
        : `If you have ${condition.n}+ {${condition.trait}} Characters`
    case 'previousStepExecuted':
      return 'If you did the previous step'
    case 'all':
      // Each part brings its own "If", so two parts read "If … AND If …".
      return condition.conditions.map(describeCondition).join(' AND ')
    case 'raw':
      return `If ${condition.raw}`
  }
}
