import { extractCode } from '@/lib/deck-parser'
import { getCachedCard, normalizeCardCode } from '@/lib/dozad-cards'
import { getCardByCode } from '@/lib/dozad-cards.functions'
import type { CardLookup } from '@/lib/one-piece-cards'
import { searchOnePieceCards } from '@/lib/one-piece-cards.functions'

/** A deck's card lookups, keyed by the names in its list. */
export type DeckMap = ReadonlyMap<string, CardLookup>

type Sources = { inCache: boolean; inBackend: boolean; inExternal: boolean }

export type DeckIntegrityItem = Sources & {
  rawKey: string
  code: string | null
  name: string | null
  status: 'resolved' | 'missing'
}

export type DeckIntegrityReport = {
  ok: boolean
  /** One item for each distinct code, and one for each entry without a code. */
  items: DeckIntegrityItem[]
  missingCodes: string[]
  unparseableKeys: string[]
}

const NOWHERE: Sources = { inCache: false, inBackend: false, inExternal: false }

export function lookupCode(lookup: CardLookup, rawKey: string): string | null {
  const code = lookup.code || lookup.card?.cardCode || extractCode(rawKey) || extractCode(lookup.rawName)
  return normalizeCardCode(code) || null
}

export const lookupName = (lookup: CardLookup) => lookup.card?.name || lookup.rawName || null

/**
 * Looks for a code in the cache and our catalogue, then in the card API. A source that fails counts as one
 * that doesn't know the code.
 */
export async function probeCode(code: string, knownInCache: boolean): Promise<Sources> {
  const notFound = () => false
  const inCache = knownInCache || Boolean(getCachedCard(code))
  const inBackend = await getCardByCode({ data: { code } }).then(Boolean, notFound)
  if (inCache || inBackend) return { inCache, inBackend, inExternal: false }
  const inExternal = await searchOnePieceCards({ data: { cardCode: code } }).then(
    ({ status, matches }) => status === 'active' && matches.length > 0,
    notFound,
  )
  return { inCache, inBackend, inExternal }
}

/** Checks whether the decks' cards can be found, one code at a time to spare the public card API. */
export async function validateDeckIntegrity(decks: DeckMap[]): Promise<DeckIntegrityReport> {
  const items: DeckIntegrityItem[] = []
  for (const [rawKey, lookup] of decks.flatMap((deck) => [...deck])) {
    const code = lookupCode(lookup, rawKey)
    if (code && items.some((item) => item.code === code)) continue
    const sources = code ? await probeCode(code, Boolean(lookup.card)) : NOWHERE
    const status = Object.values(sources).includes(true) ? 'resolved' : 'missing'
    items.push({ rawKey, code, name: lookupName(lookup), ...sources, status })
  }
  const missing = items.filter(({ status }) => status === 'missing')
  return {
    ok: missing.length === 0,
    items,
    missingCodes: missing.flatMap(({ code }) => code ?? []),
    unparseableKeys: missing.filter(({ code }) => !code).map(({ rawKey }) => rawKey),
  }
}

export class DeckIntegrityError extends Error {
  override name = 'DeckIntegrityError'
  readonly missingCodes: string[]
  readonly unparseableKeys: string[]

  constructor({ missingCodes, unparseableKeys }: DeckIntegrityReport) {
    const s = (list: string[]) => (list.length > 1 ? 's' : '')
    const faults = [
      missingCodes.length > 0 &&
        `Deck contains unresolved card${s(missingCodes)}: ${missingCodes.join(', ')}`,
      unparseableKeys.length > 0 && `Unparseable deck line${s(unparseableKeys)}: ${unparseableKeys.length}`,
    ]
    super(faults.filter(Boolean).join(' · ') || 'Deck integrity check failed')
    this.missingCodes = missingCodes
    this.unparseableKeys = unparseableKeys
  }
}
