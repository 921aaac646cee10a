/*
 * Reads clauses that activate one of the card's own effects, and clauses that only state a rule or
 * a selection, which keep their raw text in a `passiveRule` step.
 */
import { matcher } from '@/lib/simulator/effect-text/matcher'
import { KO, NUM_BUT_AN, phrase, UP_TO, YOUR_OPPONENTS } from '@/lib/simulator/effect-text/phrases'

/**
 * A bare "Activate" sets no group and so becomes the last case. A tag outside the list, such as
 * [When Attacking], doesn't match at all.
 */
export const replayTiming = matcher(
  'replayTiming',
  0.9,
  phrase`Activate this card'?s? (?:\[ ?)?(?:(?<OnPlay>On Play)|(?<OnKO>On ${KO})|(?<OnAttack>On Attack)|(?<Trigger>Trigger)|Activate)(?: ?\])? effect`,
  ({ OnPlay, OnKO, OnAttack, Trigger }) => ({
    timing: OnPlay ? 'OnPlay' : OnKO ? 'OnKO' : OnAttack ? 'OnAttack' : Trigger ? 'Trigger' : 'Activate',
    optional: false,
  }),
)

/**
 * Matches a choice of targets whose action follows in the next clause. The step does nothing, but counts as
 * understood.
 */
export const selectionPrelude = matcher(
  'passiveRule',
  0.7,
  phrase`^select ${UP_TO}${NUM_BUT_AN} of (?:${YOUR_OPPONENTS}|your) Characters?\.?$`,
  (_, { raw }) => ({ text: raw, optional: false }),
)

/**
 * The lookahead after "K.O." can't be `\b`, which would fail between the final dot and a space.
 */
export const standingRule = matcher(
  'passiveRule',
  0.7,
  [
    phrase`^(?:while|whenever|as long as|each time|once per turn)\b`,
    phrase`\bcannot be (?:K\.?O\.?(?:'?d)?|removed|targeted)(?![a-z0-9])`,
    phrase`\b(?:gains|has) \[[a-z ]+\] while\b`,
  ],
  (_, { raw }) => ({ text: raw, optional: false }),
)
