/**
 * Names the tones and gives each its text color class; the Record type requires every entry.
 */
export type Tone = 'neutral' | 'gold' | 'good' | 'warn' | 'bad' | 'info' | 'violet' | 'teal'

export const TONE_TEXT: Record<Tone, string> = {
  neutral: 'text-ink-soft',
  gold: 'text-gold',
  good: 'text-good',
  warn: 'text-warn',
  bad: 'text-bad',
  info: 'text-info',
  violet: 'text-violet',
  teal: 'text-teal',
}
