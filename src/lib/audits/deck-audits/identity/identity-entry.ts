/*
 * Follows one physical copy of a starter-deck card through the parser, the lookup, the chosen data
 * source and the simulator's card, and records where its identity first goes wrong. traceCopy
 * works from data already loaded and makes no requests itself. It gathers the kinds of mismatch,
 * and only if there is one does it ask blame for the stage to name. The STAGES constants supply
 * locations to both the verdict and the trace, which keeps the two in step.
 */
import { truthyKeys } from '@/lib/audits/lists'
import type { SimLoadStep } from '@/lib/dozad-test-runner/build-side'
import { normalizeName } from '../card-names'
import {
  BUILD_SIDE_FILE,
  CARD_OVERRIDES_FILE,
  DECK_PARSER_FILE,
  DOZAD_CARDS_FILE,
  ONE_PIECE_CARDS_FILE,
  ONE_PIECE_FUNCTIONS_FILE,
  STARTER_DECKS_FILE,
} from '../code-locations'
import type { LoadedDeck } from '../loaded-deck'
import { type SourceTag, sourcePriorityLabel } from '../query-sources'
import { nameDeck, type StarterLine } from '../starter-lines'
import type { IdentityPayloads } from './identity-payloads'

export type ProbedLine = StarterLine & { rawLine: string; payloads: IdentityPayloads }

export type CardIdentityEntry = ReturnType<typeof traceCopy>

const at = (stage: string, location: string, functionName: string) => ({ stage, location, functionName })

const STAGES = {
  deck: at('deck', STARTER_DECKS_FILE, 'STARTER_DECKS'),
  parser: at('parseDeckList', DECK_PARSER_FILE, 'parseDeckList'),
  resolver: at('resolveDeck', ONE_PIECE_CARDS_FILE, 'resolveDeck'),
  source: at('lookup source', ONE_PIECE_CARDS_FILE, 'resolveDeck'),
  card: at('normalized card', ONE_PIECE_CARDS_FILE, 'resolveDeck'),
  simulator: at('SimCard', BUILD_SIDE_FILE, 'buildSide / lookupToSim'),
}

const NO_BLAME = { ...at('none', '—', '—'), why: 'No mismatch detected for this entry.' }

/**
 * Keyed by the selected source, without an entry for 'none', so blame must rule that value out
 * before indexing.
 */
const SOURCE_BLAME = {
  override: {
    ...at('lookup source', CARD_OVERRIDES_FILE, 'getCardOverride'),
    why: 'resolveDeck() picked a local override before checking backend/external data.',
  },
  backend: {
    ...at('lookup source', DOZAD_CARDS_FILE, 'fetchCard'),
    why: 'resolveDeck() picked the backend card DB record because no override existed.',
  },
  external: {
    ...at('lookup source', ONE_PIECE_FUNCTIONS_FILE, 'searchOnePieceCards'),
    why: 'resolveDeck() fell through to the external source because override and backend missed.',
  },
}

/**
 * Checks run in a fixed order and the first hit wins. It assumes that a mismatch has been found: a
 * source other than 'none' is named whatever kind of mismatch it was.
 */
function blame(code: string, key: string, source: SourceTag, hasLookup: boolean) {
  // Only the key is raised to upper case, so op01-001 against OP01-001 is not a change by the
  // parser, while OP01-002 against OP01-001 is.
  if (key.toUpperCase() !== code)
    return { ...STAGES.parser, why: `parseDeckList() changed the source code from ${code} to ${key}.` }
  if (source !== 'none') return SOURCE_BLAME[source]
  if (!hasLookup) return { ...STAGES.resolver, why: 'resolveDeck() returned no lookup for this entry.' }
  return {
    ...STAGES.card,
    why: 'resolveDeck() produced a lookup object but without a matching normalized card identity.',
  }
}

function describeDisposition(step: SimLoadStep | null) {
  if (!step) return 'not instantiated by buildSide()'
  return step.dropReason ?? `included as ${step.zone}`
}

/** Traces the card at `position` in the deck from its line in the list to the simulator's card. */
export function traceCopy(
  { deck, parsed, lookups, loadSteps }: LoadedDeck,
  line: ProbedLine,
  position: number,
) {
  const { rawLine, code: deckCode, label: deckLabel, payloads } = line
  const parseEntry = parsed.entries.find(({ name }) => name.toUpperCase() === deckCode)
  // parsed.cards and loadSteps are read by the same index, so position must count physical copies,
  // not lines. When the parser yields fewer cards than the list asks for, the deck's own code
  // stands in as the key.
  const key = parsed.cards[position] ?? deckCode
  const lookup = lookups.get(key) ?? null
  const card = lookup?.card ?? null
  const loadStep = loadSteps[position] ?? null
  const simCard = loadStep?.sim ?? null
  const {
    selectedSource,
    overridePayload: override,
    backendPayload: backend,
    apiPayload: external,
  } = payloads
  const priority = sourcePriorityLabel(selectedSource)
  // Kinds can overlap: with no lookup there is no card either, so missing_lookup and
  // unresolved_card appear together. A card without a name adds no name mismatch, as there is
  // nothing to compare.
  const mismatchKind = truthyKeys({
    missing_lookup: !lookup,
    no_simcard: !simCard,
    deck_label_vs_resolved_name: card?.name && normalizeName(card.name) !== normalizeName(deckLabel),
    unresolved_card: !card,
  })
  const mismatch = mismatchKind.length > 0
  // The entry has qty 1 because it stands for one copy, while the deck stage of the trace keeps
  // the line's quantity. A line of four gives four entries, each with qty 1 and a trace value of
  // 4.
  return {
    ...nameDeck(deck),
    declaredLeaderCode: deck.leader_code,
    rawLine,
    deckCode,
    deckLabel,
    qty: 1,
    parseEntry: parseEntry ?? null,
    resolveLookupStatus: lookup?.status ?? 'missing_lookup',
    resolveLookupKey: key,
    resolveCardCode: card?.cardCode ?? lookup?.code ?? null,
    resolveCardName: card?.name ?? null,
    resolveCardType: card?.type?.toUpperCase() ?? null,
    sourcePriority: priority,
    ...payloads,
    normalizedCard: card,
    simCard,
    buildSideDisposition: describeDisposition(loadStep),
    mismatch,
    mismatchKind,
    firstIncorrectAppearance: mismatch ? blame(deckCode, key, selectedSource, lookup !== null) : NO_BLAME,
    trace: [
      {
        ...STAGES.deck,
        value: { rawLine, deckCode, deckLabel, qty: line.qty },
        note: 'Raw starter deck definition exactly as stored.',
      },
      {
        ...STAGES.parser,
        value: { parseEntry, physicalEntry: key },
        note: 'Parsed deck entry and the physical entry string forwarded downstream.',
      },
      { ...STAGES.resolver, value: lookup, note: 'Exact CardLookup returned for this physical entry key.' },
      {
        ...STAGES.source,
        value: { selectedSource, priority, override, backend, external },
        note: 'Resolver priority is override → backend → external.',
      },
      {
        ...STAGES.card,
        value: card,
        note: 'Normalized card object stored on the lookup before simulator conversion.',
      },
      {
        ...STAGES.simulator,
        value: { simCard, loadStep },
        note: 'Exact SimCard identity created by the live simulator loader path.',
      },
    ],
  }
}
