/*
 * Turns a finished game into its result and picks a single suggestion from the issues it recorded.
 * The issues, the trace and the reports are handed over as they are, not copied, so later changes
 * to the game would show up in the result.
 */
import type { Game } from './game'
import type { SimGameResult, SimIssue, SimOutcome } from './game-records'

const LOAD_A_DECK = 'Load a deck on the playtable (with detected Leader) before running the AI Test Runner.'

export function resultOf(game: Game, { outcome, winner }: NonNullable<Game['ending']>): SimGameResult {
  const { issues, sides } = game
  // Several issues can name the same card. The set below keeps each name once, in order of first
  // appearance, and issues without a card add nothing.
  const unread = issues.filter(({ kind }) => kind === 'missing_pattern')
  return {
    outcome,
    winner,
    turns: game.round,
    finalLife: { player: sides.player.life.length, enemy: sides.enemy.life.length },
    finalDeck: { player: sides.player.deck.length, enemy: sides.enemy.deck.length },
    issues,
    trace: game.trace,
    openingHands: game.openingHands,
    playAudit: game.playAudit,
    stoppedOnCards: [],
    missingPatternCards: [...new Set(unread.flatMap(({ card }) => card ?? []))],
    illegalActionCount: issues.filter(({ kind }) => kind === 'illegal_action').length,
    manualActionCount: 0,
    suggestion: sides.player.leader && sides.enemy.leader ? pickSuggestion(issues, outcome) : LOAD_A_DECK,
    engineParity: game.engineParity,
    combatIntegrity: game.combatIntegrity,
  }
}

/** The most urgent kind comes first. */
const SUGGESTIONS: [SimIssue['kind'], (issue: SimIssue) => string][] = [
  [
    'illegal_action',
    ({ reason, card = 'unknown card' }) => `Tighten the action picker — ${reason} (${card}).`,
  ],
  [
    'missing_pattern',
    ({ patternType, card }) => `Implement effect pattern: "${patternType}" (first seen on ${card}).`,
  ],
  ['manual_prompt', ({ card }) => `Automate optional prompts ("you may", "choose") — starting with ${card}.`],
]

/**
 * The kind decides before the time: an illegal action wins over a missing pattern that was
 * recorded earlier. Within a kind, the first issue counts. Kinds without an entry, such as
 * `partial_effect_warning`, are passed over, so a game with only those gets a text that depends on
 * its outcome.
 */
export function pickSuggestion(issues: readonly SimIssue[], outcome: SimOutcome): string {
  for (const [kind, suggest] of SUGGESTIONS) {
    const issue = issues.find((candidate) => candidate.kind === kind)
    if (issue) return suggest(issue)
  }
  return outcome === 'max_turns'
    ? 'Add a tie-break / aggression heuristic — game stalled past the turn ceiling.'
    : 'No issues detected — consider expanding effect coverage tests.'
}
