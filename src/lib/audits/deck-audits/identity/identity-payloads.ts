/*
 * Asks the sources about one code and reshapes their answers into uniform records, adding the
 * source the resolver would pick and the sources that failed to respond.
 */
import type { CardSource } from '@/lib/decks/lookup/probe-source'
import { failedSources, pickByName, querySourcesRaw, SOURCES } from '../query-sources'

export type IdentityPayloads = Awaited<ReturnType<typeof readIdentityPayloads>>

/** Returns each source's data on a code, and which source the resolver selects. */
export async function readIdentityPayloads(code: string) {
  const answers = await querySourcesRaw(code)
  const { endpoint, status } = answers.external

  function payload(source: CardSource, whenAvailable: string, whenNot: string) {
    const { name, type, raw } = answers[source]
    // A name decides availability: an answer with raw data but a null name still counts as not
    // available and gets the whenNot reason.
    const available = name !== null
    // Ranks start at 1 and follow the order of SOURCES, so the first source there has priority 1.
    const priority = SOURCES.indexOf(source) + 1
    return { source, priority, available, name, type, raw, reason: available ? whenAvailable : whenNot }
  }

  return {
    selectedSource: pickByName(answers).resolverSource,
    silent: failedSources(answers),
    overridePayload: payload(
      'override',
      'Local override exists and wins first in resolveDeck().',
      'No override for this code.',
    ),
    backendPayload: payload(
      'backend',
      'Backend card DB returned a record; resolveDeck() selects it when no override exists.',
      'Backend card DB returned no record.',
    ),
    apiPayload: payload(
      'external',
      `External fallback responded from ${endpoint}.`,
      `External fallback did not resolve code (${status}).`,
    ),
  }
}
