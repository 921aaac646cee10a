import starterDecksRaw from '@/data/starter-decks/index.ts?raw'
import { groupBy } from '@/lib/base/group-by'
import {
  CARD_OVERRIDES_FILE,
  DOZAD_CARDS_FILE,
  ONE_PIECE_FUNCTIONS_FILE,
  STARTER_DECKS_FILE,
} from '../code-locations'
import type { SourceTag } from '../query-sources'
import type { CardIdentityEntry } from './identity-entry'
import type { CardIdentityResolutionReport } from './identity-resolution'

export const CARD_IDENTITY_EVIDENCE_STORAGE_KEY = 'dozad_card_identity_evidence_v1'

export type CardIdentityEvidenceReport = ReturnType<typeof buildEvidence>
export type EvidenceRow = ReturnType<typeof toEvidenceRow>
export type SourceRef = { kind?: SourceTag; file: string; line: number | null; evidence: string }

const MAX_EXAMINED = 200
export const EVIDENCE_SHOWN = 20

const NOTES = [
  'Showing first 20 unique mismatched codes.',
  "When selectedSource is 'external' the mismatch could originate from the starter-deck definition (wrong label typed) OR from the external card-database mapping. Verify against the official DOZAD card image to disambiguate.",
  'Override-resolved mismatches always originate from the override table.',
  'Backend-resolved mismatches always originate from the card-database row.',
  'Audit aggregation logic is read-only and does not rename cards.',
]

export function findDeckLabelLine(code: string, label: string): SourceRef {
  const holders = starterDecksRaw
    .split('\n')
    .map((text, place) => ({ line: place + 1, evidence: text.trim() }))
    .filter(({ evidence }) => evidence.toUpperCase().includes(code.toUpperCase()))
  const found = holders.find(({ evidence }) => evidence.includes(label)) ?? holders[0]
  return {
    file: STARTER_DECKS_FILE,
    ...(found ?? { line: null, evidence: `(code ${code} not found in source)` }),
  }
}

function resolvedSourceRef(kind: SourceTag, code: string, resolvedName: string | null): SourceRef {
  const name = `name="${resolvedName ?? '?'}"`
  const places = {
    override: {
      file: CARD_OVERRIDES_FILE,
      evidence: `getCardOverride("${code}") → localStorage[holvaneCardOverrides] returned ${name}`,
    },
    backend: { file: DOZAD_CARDS_FILE, evidence: `fetchCard("${code}") → supabase dozad_cards row ${name}` },
    external: {
      file: ONE_PIECE_FUNCTIONS_FILE,
      evidence: `searchOnePieceCards({cardCode:"${code}"}) → external API returned ${name}`,
    },
    none: { file: '(none)', evidence: `No source produced a card for ${code}` },
  }
  return { kind, line: null, ...places[kind] }
}

type Origin = 'override-table' | 'card-database' | 'indeterminate'

function classifyOrigin({ selectedSource }: CardIdentityEntry): Origin {
  if (selectedSource === 'override') return 'override-table'
  return selectedSource === 'backend' ? 'card-database' : 'indeterminate'
}

const toEvidenceRow = (entry: CardIdentityEntry) => ({
  code: entry.deckCode,
  deckId: entry.deckId,
  deckName: entry.deckName,
  deckLabel: entry.deckLabel,
  resolvedName: entry.resolveCardName,
  resolvedType: entry.resolveCardType,
  selectedSource: entry.selectedSource,
  deckLabelSource: findDeckLabelLine(entry.deckCode, entry.deckLabel),
  resolvedSource: resolvedSourceRef(entry.selectedSource, entry.deckCode, entry.resolveCardName),
  overrideAvailable: entry.overridePayload.available,
  backendAvailable: entry.backendPayload.available,
  externalAvailable: entry.apiPayload.available,
  originHypothesis: classifyOrigin(entry),
})

export function buildEvidence({ entries }: CardIdentityResolutionReport, now: Date) {
  const examined = entries.filter((entry) => entry.mismatch).slice(0, MAX_EXAMINED)
  const groups = [...groupBy(examined, (entry) => entry.deckCode).values()]
  return {
    generatedAt: now.getTime(),
    totalMismatches: examined.length,
    mismatches: groups.map(([first]) => toEvidenceRow(first!)),
    notes: NOTES,
  }
}
