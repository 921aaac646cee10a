/*
 * Finds cards that resolve as LEADER although no deck containing them declares them as its leader.
 * All decks are resolved together, then each resolved code is put to the individual sources to
 * show which of them supplies the type. Building joins three things by code: the lookup, the
 * answers of the sources and the decks that hold the card. Silent sources don't stop the audit but
 * are added to the summary.
 */
import { byCode, truthyKeys } from '@/lib/audits/lists'
import { groupBy } from '@/lib/base/group-by'
import { sumOf } from '@/lib/base/sum-of'
import type { CardLookup } from '@/lib/one-piece-cards'
import { upperTrimmed } from '../card-names'
import { BUILD_SIDE_FILE, ONE_PIECE_CARDS_FILE } from '../code-locations'
import { getLossLookupType, type ParsedDeck, resolveAllDecks } from '../loaded-deck'
import { type DeckRun, lookUpEach } from '../map-sequentially'
import {
  describeFailedSources,
  failedSources,
  querySources,
  readCardApiBase,
  type SourceViews,
  withFailedSources,
} from '../query-sources'
import { isDeclaredLeaderOf, nameDeck } from '../starter-lines'

export const LEADER_CLASS_AUDIT_STORAGE_KEY = 'dozad_leader_class_audit_v1'

export type LeaderClassAudit = ReturnType<typeof buildLeaderClassification>
export type LeaderClassRow = ReturnType<typeof toRow>
type LeaderClassDeckRef = ReturnType<typeof refsOf>[number]['ref']

export async function loadLeaderClassification(run: DeckRun) {
  const resolved = await resolveAllDecks(run, 'admin:leader-class-audit')
  // The sources are asked for the keys of the lookups, so the report has one row per resolved
  // code, however many decks hold it.
  return {
    ...resolved,
    answers: await lookUpEach(run, resolved.lookups.keys(), querySources),
    apiBase: await readCardApiBase(),
  }
}

/**
 * Yields one reference per code and deck, with the number of copies in `qtyInDeck`.
 */
const refsOf = ({ deck, parsed }: ParsedDeck) =>
  parsed.entries.map(({ name: code, qty }) => ({
    code,
    ref: {
      ...nameDeck(deck),
      expectedLeaderCode: deck.leader_code,
      isExpectedLeader: isDeclaredLeaderOf(deck, code),
      qtyInDeck: qty,
    },
  }))

const isExpected = (refs: LeaderClassDeckRef[]) => refs.some((ref) => ref.isExpectedLeader)

function explain(parsedType: string | null, source: string, refs: LeaderClassDeckRef[]) {
  // Must come first, as the texts below assume a LEADER. A card without a type also ends here,
  // with null in the message.
  if (parsedType !== 'LEADER') return `Not classified as LEADER (parsed type = ${parsedType}).`
  // One declaring deck is enough, even if other decks hold the same card in their main deck.
  if (isExpected(refs))
    return `Correctly classified as LEADER by source "${source}" (matches deck.leader_code).`
  return `Classified as LEADER by source "${source}". card.type = "${parsedType}" was returned to resolveDeck() and forwarded unchanged to lookupToSim(), so buildSide() saw sim.type === "LEADER" and discarded every copy after the first leader was assigned — even though this card is NOT the declared leader of any deck it appears in.`
}

function toRow(
  code: string,
  lookup: CardLookup | undefined,
  { override, backend, external }: SourceViews,
  decks: LeaderClassDeckRef[],
) {
  const parsedType = getLossLookupType(lookup)
  // The order of the keys is the priority: if both the backend and the external API give a type,
  // the backend is named. 'fallback' means that the resolver has a card but none of the three
  // gives a type, and 'unresolved' that there is no card either.
  const source: string =
    truthyKeys({
      override: override.type,
      'backend dozad_cards': backend.type,
      'external optcgapi': external.type,
      fallback: lookup?.card,
    })[0] ?? 'unresolved'
  return {
    code,
    name: lookup?.card?.name || code,
    apiType: external.type,
    parsedType,
    source,
    sourceTypes: { override: override.type, backend: backend.type, external: external.type },
    decks,
    reason: explain(parsedType, source, decks),
  }
}

function describeDetection(apiBase: string) {
  // Removes the leading scheme, because the text below continues the host with a path.
  const host = apiBase.replace(/^\w+:\/\//, '')
  return [
    `card.type is read inside lookupToSim() in ${BUILD_SIDE_FILE} via \`card?.type?.toUpperCase() ?? ''\`.`,
    `The value of \`card.type\` is set by resolveDeck() in ${ONE_PIECE_CARDS_FILE} using this priority: (1) local override → overrideToNormalizedCard(o).type = o.type; (2) backend → dozadCardToNormalized(dbCard).type = dozad_cards.type column; (3) external API → pickText(record.card_type) from ${host}/api/sets/card/{code}/, which also fills in for a backend row without a type.`,
    'No other code path mutates card.type before buildSide() reads it.',
  ].join(' ')
}

export function buildLeaderClassification(
  { decks, lookups, answers, apiBase }: Awaited<ReturnType<typeof loadLeaderClassification>>,
  now: Date,
) {
  // Collects the references of all decks by code, so that a row can show every deck that holds the
  // card.
  const holders = groupBy(decks.flatMap(refsOf), ({ code }) => code)
  const rows = [...answers]
    .map(([code, views]) =>
      toRow(code, lookups.get(code), views, holders.get(code)?.map(({ ref }) => ref) ?? []),
    )
    .sort(byCode)
  // Declared codes are trimmed and put in upper case, as are the row codes they are compared with
  // below. Otherwise a difference in case would hide a declared leader.
  const declared = new Set(decks.map(({ deck }) => upperTrimmed(deck.leader_code)))
  const wrongRows = rows.filter((row) => row.parsedType === 'LEADER' && !isExpected(row.decks))
  // Adds the copies over all decks that hold these cards: 4 in one deck and 2 in another count as
  // 6.
  const wrongCopies = sumOf(
    wrongRows.flatMap((row) => row.decks),
    (ref) => ref.qtyInDeck,
  )
  const silence = describeFailedSources([...answers.values()].flatMap(failedSources), answers.size)
  // `expectedRows` depends only on the declared codes, not on the type, so a declared leader that
  // resolves as something else is listed too.
  return {
    generatedAt: now.getTime(),
    silence,
    summary: withFailedSources(
      wrongRows.length > 0
        ? `${wrongRows.length} card code(s) totalling ${wrongCopies} physical copies are tagged LEADER by the resolver but are NOT the declared leader of any deck containing them. buildSide() discards every copy after the first leader is assigned, which is why these cards disappear before simulator init.`
        : 'No misclassified leaders detected. Every card tagged LEADER is the declared leader of at least one deck containing it.',
      silence,
    ),
    detectionSource: describeDetection(apiBase),
    wrongRows,
    expectedRows: rows.filter((row) => declared.has(upperTrimmed(row.code))),
  }
}
