/*
 * Audits the starter cards against their stored rows: whether a row exists, which source gives the
 * card a name, and which gameplay fields are null. `withRows` pairs each card with its row, and
 * the audits add their findings to that pair. They only read and report.
 */
import { probeSource } from '@/lib/decks/lookup/probe-source'
import type { DozadCardRow } from '@/lib/dozad-cards'
import { collectStarterCards, type StarterCard, type WithRow, withRows } from './starter-cards'

export type CoverageRow = WithRow<StarterCard>

export const auditCoverage = () => withRows(collectStarterCards())

export type ResolutionRow = StarterCard & {
  resolvedName: string | null
  source: 'override' | 'dozad_cards' | 'external_api' | 'none'
}

export async function auditResolution(): Promise<ResolutionRow[]> {
  const resolved: ResolutionRow[] = []
  // Awaits each card before the next, so the external lookups don't all start at once.
  for (const card of await auditCoverage()) resolved.push({ ...card, ...(await findName(card)) })
  return resolved
}

/**
 * Tries the override, then the row that came with the card, then the external API, which is
 * therefore asked only about cards that have neither.
 */
async function findName({ code, row }: CoverageRow): Promise<Pick<ResolutionRow, 'resolvedName' | 'source'>> {
  const override = await probeSource('override', code)
  if (override.card) return { resolvedName: override.card.name, source: 'override' }
  if (row) return { resolvedName: row.name, source: 'dozad_cards' }
  const external = await probeSource('external', code)
  if (external.card) return { resolvedName: external.card.name, source: 'external_api' }
  // A failed lookup yields `none`, just like a card that wasn't found. Only the console shows the
  // difference.
  if (external.message) console.error('[resolution-audit] external lookup failed', code, external.message)
  return { resolvedName: null, source: 'none' }
}

const GAMEPLAY_FIELDS = ['type', 'power', 'cost', 'color', 'counter', 'effect'] as const

export type GameplayField = (typeof GAMEPLAY_FIELDS)[number]
export type MetadataRow = CoverageRow & { missing: (GameplayField | 'row')[] }

export async function auditMetadata(): Promise<MetadataRow[]> {
  // Asks for all six fields whatever the card's type, so a leader without a cost is listed here
  // but not by `auditStarterSets`.
  return (await auditCoverage()).map((card) => findGaps(card, GAMEPLAY_FIELDS))
}

/** Lists the missing fields of the starter sets' cards, which no outside source fills in. */
export async function auditStarterSets(): Promise<MetadataRow[]> {
  const cards = await withRows(collectStarterCards().filter(({ code }) => /^ST\d/.test(code)))
  return cards.map((card) => findGaps(card, neededFields(card.row)))
}

/** Ignores the type's case: our forms store "EVENT", the seed stores "Event". */
function neededFields(row: DozadCardRow | undefined): GameplayField[] {
  // Without a row or a type this is undefined, which leads to the longest list: type, power, color
  // and cost.
  const type = row?.type?.toUpperCase()
  if (type === 'EVENT' || type === 'STAGE') return ['type', 'color', 'cost']
  return type === 'LEADER' ? ['type', 'power', 'color'] : ['type', 'power', 'color', 'cost']
}

/** Lists the fields that are null. 0 is a value. */
function findGaps(card: CoverageRow, fields: readonly GameplayField[]): MetadataRow {
  const { row } = card
  // A card without a row has `row` as its only gap. An event with cost 0 and a null color gives
  // `['color']` in the starter audit.
  return { ...card, missing: row ? fields.filter((field) => row[field] === null) : ['row'] }
}
