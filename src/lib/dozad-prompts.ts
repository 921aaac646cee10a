import { type CardMeta, extractEffectText, hasTiming, TAG_PATTERNS } from '@/lib/dozad-keywords'
import type { BoardSide } from '@/lib/dozad-rules'
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'
import type { Board, BoardCard } from '@/lib/simulator/engine/board'

export type EffectPromptOption = {
  id: 'resolve' | 'skip' | 'cancel' | 'activate' | 'hand' | 'trash'
  label: string
  tone: 'primary' | 'default' | 'destructive'
}

/** A prompt that asks the player what to do with a card's effect. */
export type EffectPrompt = {
  key: string
  timing: EffectTiming
  title: string
  cardName: string
  /** The card's whole text, not only the part for the timing. */
  effectText: string
  options: EffectPromptOption[]
  side: BoardSide
}

const TITLES: Record<EffectTiming, string> = {
  OnPlay: 'Resolve [On Play] effect?',
  WhenAttacking: 'Resolve [When Attacking] effect?',
  OnKO: 'Resolve [On K.O.] effect?',
  Trigger: '[Trigger] revealed!',
  ActivateMain: 'Activate [Main] effect?',
  EndOfYourTurn: 'Resolve [End of Your Turn] effect?',
  EndOfOpponentsTurn: "Resolve [End of Opponent's Turn] effect?",
}

const RESOLVE: EffectPromptOption = { id: 'resolve', label: 'Resolve Manually', tone: 'primary' }
const RESOLVE_OR_SKIP: EffectPromptOption[] = [RESOLVE, { id: 'skip', label: 'Skip', tone: 'default' }]

const OPTIONS: Record<EffectTiming, EffectPromptOption[]> = {
  OnPlay: RESOLVE_OR_SKIP,
  WhenAttacking: RESOLVE_OR_SKIP,
  OnKO: RESOLVE_OR_SKIP,
  Trigger: [
    { id: 'activate', label: 'Activate Trigger', tone: 'primary' },
    { id: 'hand', label: 'Add to Hand', tone: 'default' },
    { id: 'trash', label: 'Trash', tone: 'destructive' },
  ],
  ActivateMain: [RESOLVE, { id: 'cancel', label: 'Cancel', tone: 'default' }],
  EndOfYourTurn: RESOLVE_OR_SKIP,
  EndOfOpponentsTurn: RESOLVE_OR_SKIP,
}

/**
 * Returns `null` if the card has no effect of this timing. `now` (ms) makes the keys of one card's prompts
 * unique.
 */
export function buildPrompt(
  timing: EffectTiming,
  { meta, side, cardUid, cardName }: { meta: CardMeta; side: BoardSide; cardUid: string; cardName: string },
  now: number,
): EffectPrompt | null {
  if (!hasTiming(meta, timing)) return null
  return {
    key: `${side}:${cardUid}:${timing}:${now}`,
    timing,
    title: TITLES[timing],
    cardName,
    effectText: extractEffectText(meta).trim(),
    options: OPTIONS[timing],
    side,
  }
}

export type LifeMoveResult = { board: Board; card: BoardCard | null; destination: 'hand' | 'trash' | 'none' }

/** Moves the top Life card to the hand. It doesn't open a [Trigger] window: callers do that. */
export function takeLifeToHand(board: Board): LifeMoveResult {
  return moveTopLife(board, 'hand')
}

export function banishTopLife(board: Board): LifeMoveResult {
  return moveTopLife(board, 'trash')
}

function moveTopLife(board: Board, destination: 'hand' | 'trash'): LifeMoveResult {
  const [top, ...life] = board.life
  if (!top) return { board, card: null, destination: 'none' }
  const card = { ...top, rested: false, revealed: false }
  const arrival = destination === 'hand' ? { hand: [...board.hand, card] } : { trash: [card, ...board.trash] }
  return { board: { ...board, life, ...arrival }, card, destination }
}

export function shouldOpenTriggerWindow({ to, banish }: { to: string; banish?: boolean }): boolean {
  return !banish && to === 'hand'
}

export function hasTrigger(meta: CardMeta): boolean {
  return hasTiming(meta, 'Trigger')
}

/** Returns the text after the [Trigger] tag, up to the next line that starts with a tag. */
export function extractTriggerText(effect: string | null | undefined): string | null {
  const text = effect ?? ''
  const tag = TAG_PATTERNS.Trigger.exec(text)
  if (!tag) return null
  const rest = text.slice(tag.index + tag[0].length).trimStart()
  return rest.split(/\n[^\S\n]*\[/, 1)[0]!.trim() || null
}
