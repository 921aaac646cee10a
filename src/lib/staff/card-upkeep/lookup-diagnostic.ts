/*
 * Checks one card code against the backend, this browser's overrides and the external API, and
 * describes each result in a row for display. The probes run one after another, once the cache has
 * been cleared. The rows for the board and the runner are worked out from those results, without
 * calling `resolveDeck`.
 */
import { probeSource } from '@/lib/decks/lookup/probe-source'
import { clearCardDbCache, normalizeCardCode, resolveDozadCardByCode } from '@/lib/dozad-cards'

export type DiagnosticRow = { system: string; ok: boolean; detail: string }

/** Looks up a code in each card source, bypassing the cache. Never rejects. */
export async function diagnoseLookup(text: string): Promise<DiagnosticRow[]> {
  const code = normalizeCardCode(text)
  clearCardDbCache()
  const backend = await probeSource('backend', code)
  const override = await probeSource('override', code)
  const resolved = await resolveDozadCardByCode(code)
  const external = await probeSource('external', code)

  // Mirrors the order of `resolveDeck`, which never queries the public API for starter-deck cards.
  const isOutside = resolved.card && !/^ST\d/.test(code)
  // The first hit wins. For ST29-009 with neither an override nor a row, a match from the API
  // doesn't count, so the detail is `Not found`.
  const via =
    (override.card && 'local override') || (backend.card && 'backend') || (isOutside && 'external API')
  const inDeck = { ok: Boolean(via), detail: via ? `Resolves via ${via}` : 'Not found' }

  // The tests read the deck check by its position, index 3, so a new row belongs after it.
  return [
    {
      system: 'Backend Card DB (dozad_cards)',
      ok: backend.outcome === 'found',
      detail: backend.raw
        ? `${backend.raw.name} (${backend.raw.source})`
        : (backend.message ?? 'Not found in dozad_cards'),
    },
    {
      system: 'Local Override Cache',
      ok: override.outcome === 'found',
      detail: override.card?.name ?? 'No local override (OK if backend has it)',
    },
    {
      system: 'Deck Builder (resolveDozadCardByCode)',
      ok: resolved.card !== null,
      detail: resolved.card ? `${resolved.card.name} (via ${resolved.source})` : 'Not found anywhere',
    },
    { system: 'Playtest Board (resolveDeck)', ...inDeck },
    { system: 'AI Runner (resolveDeck)', ...inDeck },
    {
      system: 'External DOZAD API (fallback)',
      ok: external.outcome === 'found',
      detail: external.card
        ? `${external.raw.matches.length} match(es)`
        : (external.raw?.status ?? external.message ?? ''),
    },
  ]
}
