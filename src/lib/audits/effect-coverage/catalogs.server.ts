/*
 * Builds the card lists that a scan runs over, from one of three places: our own card table, the
 * card API topped up with that table, or the codes found in saved decks. Both loaders that use the
 * API start from the same normalised and deduplicated list and lay our rows over it, matching by
 * exact code. Cards that are left out get recorded on the way, so the totals still add up. In
 * those two loaders a failed read of our card rows is logged and tolerated, while a failed API
 * request rejects the load.
 */
import { readAll, readAllByIds } from '@/lib/backend/read-all'
import type { BackendClient } from '@/lib/backend/supabase'
import { fetchApiList } from '@/lib/providers/card-api/card-api.server'
import { type CardApiRecord, pickText } from '@/lib/providers/card-api/card-api-values.server'
import type { CatalogCard, CoverageCatalog } from './catalog'
import type { SkippedCard } from './scan-schema'

/**
 * Matches capitals only, and needs the `g` flag so that `match` returns every code instead of the
 * first one with its details.
 */
const CARD_CODE = /\b[A-Z]{2,4}\d{2,3}-\d{2,4}\b/g

const selectCards = (supabase: BackendClient) =>
  supabase.from('dozad_cards').select('code, name, set_code, color, type, effect').order('code')

const emptyCatalog = (source: CoverageCatalog['source'], totalAvailable: number): CoverageCatalog => ({
  source,
  cards: [],
  totalAvailable,
  skipped: [],
  preScanAccounting: [],
})

/**
 * Writes to both lists, so a skipped card is never without its accounting entry. Duplicate prints
 * don't come through here and get an accounting entry alone.
 */
function skip(catalog: CoverageCatalog, card: SkippedCard) {
  catalog.skipped.push(card)
  catalog.preScanAccounting.push({ ...card, category: 'filtered_out' })
}

export async function loadBackendCatalog(supabase: BackendClient): Promise<CoverageCatalog> {
  const cards = await readAll(() => selectCards(supabase))
  return { ...emptyCatalog('db', cards.length), cards }
}

/** Loads the API's cards, corrected by our own rows, and the rows that the API lacks. */
export async function loadFullCatalog(supabase: BackendClient): Promise<CoverageCatalog> {
  const [catalog, rows] = await Promise.all([
    loadFullApiCatalog(),
    readAll(() => selectCards(supabase)).catch(withoutRows),
  ])
  const ours = byCode(rows)
  const theirs = byCode(catalog.cards)
  // Extras count towards both the cards and the total. If the API offers 5 records, one without a
  // code and one duplicate, 3 cards remain; 2 extra rows make that 5 cards out of 7 available,
  // with 2 accounting entries.
  const extras = rows.filter(({ code }) => !theirs.has(code))
  return {
    ...catalog,
    cards: [...catalog.cards.map((card) => merge(ours.get(card.code), card)), ...extras],
    totalAvailable: catalog.totalAvailable + extras.length,
  }
}

/** Loads the cards whose codes occur anywhere in a saved deck. */
export async function loadSavedDeckCatalog(supabase: BackendClient): Promise<CoverageCatalog> {
  const decks = await readAll(() => supabase.from('saved_decks').select('deck_json, leader_code').order('id'))
  // The set drops repeats, so the total counts distinct codes and not copies in decks.
  const codes = [...new Set(decks.flatMap(findCodes))]
  const catalog = emptyCatalog('saved', codes.length)
  // Without codes there is nothing to look up, which spares the API requests.
  if (codes.length === 0) return catalog

  const [theirs, ours] = await Promise.all([
    loadFullApiCatalog().then(({ cards }) => byCode(cards)),
    readAllByIds(codes, (some) => selectCards(supabase).in('code', some))
      .catch(withoutRows)
      .then(byCode),
  ])
  for (const code of codes) {
    const row = ours.get(code)
    // A card that only we have stands in for the API's, and merging it with itself changes
    // nothing.
    const card = theirs.get(code) ?? row
    if (!card) {
      skip(catalog, { code, name: '(not found)', reason: 'Code not present in API or DB' })
      continue
    }
    const merged = merge(row, card)
    // Both names can be empty, in which case the code serves as the name.
    catalog.cards.push({ ...merged, name: merged.name || code })
  }
  return catalog
}

/**
 * Searches the deck as serialised text, so codes are found at any depth, in keys as well as
 * values.
 */
function findCodes(deck: { leader_code: string | null; deck_json: unknown }): string[] {
  // JSON writes a line break as "\n", whose letter would become part of the code on the next line.
  const text = JSON.stringify(deck.deck_json).replace(/\\[nrt]/g, ' ')
  // Capitalising has to follow the replacement above: "\n" would otherwise become "\N" and no
  // longer be replaced.
  const listed = text.toUpperCase().match(CARD_CODE) ?? []
  return deck.leader_code ? [deck.leader_code.toUpperCase(), ...listed] : listed
}

async function loadFullApiCatalog(): Promise<CoverageCatalog> {
  // The order of the two lists matters, because the first record with a code is the one that is
  // kept.
  const lists = await Promise.all([fetchApiList('/api/allSetCards/'), fetchApiList('/api/allSTCards/')])
  const records = lists.flat()
  const catalog = emptyCatalog('full', records.length)
  const seen = new Set<string>()
  for (const record of records) {
    const card = normalizeApiCard(record)
    if (!card) {
      const name = textOf(record.card_name)?.trim() || '(unknown)'
      skip(catalog, { code: '(no code)', name, reason: 'Missing card code in API payload' })
    } else if (seen.has(card.code)) {
      const reason = 'Duplicate card code (variant / alt-art deduped)'
      catalog.preScanAccounting.push({
        code: card.code,
        name: card.name,
        category: 'duplicate_print',
        reason,
      })
    } else {
      seen.add(card.code)
      catalog.cards.push(card)
    }
  }
  return catalog
}

/**
 * Returns null if the code is missing, blank or not a string. The second choice for set and type
 * is used only if the first isn't a string; an empty string ends up as null.
 */
function normalizeApiCard(record: CardApiRecord): CatalogCard | null {
  const code = textOf(record.card_set_id)?.trim()
  if (!code) return null
  return {
    code,
    name: textOf(record.card_name)?.trim() ?? code,
    set_code: (textOf(record.set_id) ?? textOf(record.set_name)) || null,
    color: textOf(record.card_color) || null,
    type: (textOf(record.card_type) ?? textOf(record.category)) || null,
    effect: pickText(record.card_text),
  }
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : undefined)

/**
 * Our values win over the API's, unless they are null. An empty effect text counts as a value, an empty name
 * doesn't.
 */
function merge(row: CatalogCard | undefined, card: CatalogCard): CatalogCard {
  return {
    code: card.code,
    name: row?.name || card.name,
    set_code: row?.set_code ?? card.set_code,
    color: row?.color ?? card.color,
    type: row?.type ?? card.type,
    effect: row?.effect ?? card.effect,
  }
}

const byCode = (cards: CatalogCard[]) => new Map(cards.map((card) => [card.code, card]))

/**
 * With an empty list in place of the rows, `merge` keeps the API's values and there are no extras.
 */
function withoutRows(error: unknown): CatalogCard[] {
  console.error('[effect-coverage] going on with the cards of the API alone', error)
  return []
}
