import { collapseSpaces, phrase } from '@/lib/simulator/effect-text/phrases'
import type { Duration } from '@/lib/simulator/effect-text/steps'

const DURATIONS: [RegExp, string, Duration][] = [
  [
    phrase`end of (?:your )?opponent['’]?s? (?:next )?turn`,
    "until end of your opponent's next turn",
    'endOfOpponentsTurn',
  ],
  [phrase`end of your next turn`, 'until end of your next turn', 'endOfYourTurn'],
  [phrase`(?:during|for|until (?:the )?end of) (?:this )?turn`, 'this turn', 'endOfTurn'],
  [phrase`this battle`, 'this battle', 'thisBattle'],
  [phrase`while|as long as|continuous`, 'continuous', 'permanent'],
]

/**
 * Parses how long a change lasts. If the wording is unknown, the change lasts for the turn and the label is
 * the printed text.
 */
export function parseDurationPhrase(words?: string): { label: string; duration: Duration } {
  const text = collapseSpaces(words ?? '')
  if (!text) return { label: 'continuous', duration: 'permanent' }
  for (const [pattern, label, duration] of DURATIONS) {
    if (pattern.test(text)) return { label, duration }
  }
  return { label: text, duration: 'endOfTurn' }
}
