/*
 * Decides for a single card how much of its effect resolves without the player, and puts the
 * reason into words. Timing blocks that have steps are divided into parsed and unknown ones, and
 * these counts settle the status first. Only when nothing is unknown do the kinds of the parsed
 * blocks refine it. A text without such blocks can still pass as a list of keyword tags.
 */
import { truncateText } from '@/lib/base/truncate-text'
import { classifyEffect, type EffectClassification } from '@/lib/simulator/effect-text/classify'
import { BOARD, readTimingBlocks, type TimingBlock } from '@/lib/simulator/effect-text/timing-blocks'
import type { AutomationStatus } from './automation-status'
import type { CatalogCard } from './catalog'
import type { CardScanResult } from './scan-schema'

/** Counts a card's timing blocks, which the reports call clauses. */
export type ClauseTally = {
  /**
   * Equals `parsed + unknown`, as each block with steps falls on exactly one side. Blocks without
   * steps aren't counted.
   */
  total: number
  parsed: number
  unknown: number
  unknownSamples: { family: string; sample: string }[]
}

export type Classification = { result: CardScanResult; clauses: ClauseTally }

/**
 * A counter tag needs a number: "[Counter +1000]" matches, "[Counter]" doesn't. Because of the `g`
 * flag, `test` or `exec` would remember a position between texts; `match` and `replace` start
 * afresh.
 */
const SELF_CONTAINED_KEYWORD_RE = /\[(?:Blocker|Rush|Banish|Double\s*Attack|Counter\s*(?:[+\-−]\s*)?\d+)\]/gi

/** Checks whether a text consists only of keyword tags, which need no parser. */
export function detectSupportedKeywordOnly(effect: string): { ok: boolean; tags: string[] } {
  // "[Blocker] / [Rush]." leaves nothing once tags and punctuation are gone, so it passes.
  // "[Blocker] Draw 1 card" leaves "Draw1card" and fails, as does a text without tags.
  const tags = effect.match(SELF_CONTAINED_KEYWORD_RE) ?? []
  const rest = effect.replace(SELF_CONTAINED_KEYWORD_RE, ' ').replace(/[\s.,;:•·\-–—/\\]/g, '')
  return { ok: tags.length > 0 && rest === '', tags }
}

/** Determines how much of a card's effect the simulator resolves by itself. */
export function classifyCard(card: CatalogCard): Classification {
  const blocks = readTimingBlocks(card.effect).filter(({ hasSteps }) => hasSteps)
  const parsed = blocks.filter(({ trace }) => !trace.unknown)
  const unknown = blocks.filter(({ trace }) => trace.unknown)
  const clauses = {
    total: blocks.length,
    parsed: parsed.length,
    unknown: unknown.length,
    unknownSamples: unknown.map((block) => sampleOf(card, block)),
  }
  const kinds = new Set(parsed.map(({ steps }) => classifyEffect(steps, BOARD).kind))
  const [status, reason] = decideStatus(card.effect, clauses, kinds)
  // The set lists each step kind once, however many blocks use it, and `raw` is then taken out.
  const families = new Set(parsed.flatMap(({ steps }) => steps.map(({ kind }) => kind)))
  families.delete('raw')
  const result = {
    code: card.code,
    name: card.name,
    set: card.set_code,
    color: card.color,
    type: card.type,
    status,
    families: [...families],
    unknownTimings: unknown.map(({ timing }) => timing),
    reason,
  }
  return { result, clauses }
}

/**
 * The family is the first six words of the shortened text in lower case, so clauses that open
 * alike share it whatever their capitals.
 */
function sampleOf({ code }: CatalogCard, { trace }: TimingBlock) {
  const opening = truncateText(trace.timingBody, 120)
  return { family: opening.toLowerCase().split(/\s+/).slice(0, 6).join(' '), sample: `${code}: ${opening}` }
}

function decideStatus(
  effect: string | null,
  { total, parsed, unknown }: ClauseTally,
  kinds: Set<EffectClassification['kind']>,
): [AutomationStatus, reason: string] {
  if (!effect) return ['none', 'No effect text']
  if (total === 0) {
    const { ok, tags } = detectSupportedKeywordOnly(effect)
    if (!ok) return ['none', 'No recognized timing block']
    return ['supported_keyword', `Keyword-only effect (${tags.join(' ')}) — handled by keyword engine`]
  }
  // Unknown clauses outweigh the kinds: with 2 of 3 parsed the card is partial, even if both would
  // resolve by themselves.
  if (parsed === 0) return ['unsupported', `${unknown}/${total} clauses have no parser pattern`]
  if (unknown > 0) return ['partial', `${parsed}/${total} clauses automated, ${unknown} unparsed`]
  // A choice mixed with any other kind makes the card partial, so this test must precede the one
  // for `smart`, which would claim a mix of both.
  if (kinds.has('choice')) {
    if (kinds.size === 1) return ['manual', 'All clauses parsed but require player choice']
    return ['partial', 'Mix of auto/smart and choice-required clauses']
  }
  if (kinds.has('smart')) {
    if (kinds.size === 1) return ['smart', 'All clauses auto-resolve at runtime when one legal target exists']
    return ['smart', 'Mix of auto and smart-auto clauses (runtime single-target collapse)']
  }
  return ['fully', `${parsed}/${total} clauses auto-resolved`]
}
