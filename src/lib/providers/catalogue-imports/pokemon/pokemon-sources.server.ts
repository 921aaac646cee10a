/*
 * Downloads lists of sets and cards: English ones from files in a GitHub repository, Japanese ones
 * from TCGdex. Environment variables can replace either origin. Each request goes through one
 * helper that throws on a failed status or unreadable JSON, and lists are then reduced to records
 * with a string id. Callers thus get usable records or an error, though a list may be empty.
 */
import { asRecord, asRecords } from '@/lib/providers/lenient-readers'
import { requestProvider } from '@/lib/providers/request-provider.server'
import type { SourceRecord } from './pokemon-rows'

const FETCH_TIMEOUT_MS = 20_000

function inRepository(file: string) {
  // With "||", an empty variable also falls back to the default.
  const origin = process.env.POKEMON_DATA_BASE_URL || 'https://raw.githubusercontent.com'
  // Trailing slashes are cut off so that the joined path has no double slash.
  return `${origin.replace(/\/+$/, '')}/PokemonTCG/pokemon-tcg-data/master/${file}`
}

/** Returns a URL for TCGdex's Japanese data. TCGdex calls the language "ja", our tables call it "jp". */
function atTcgdex(path: string) {
  const origin = process.env.TCGDEX_BASE_URL || 'https://api.tcgdex.net'
  return `${origin.replace(/\/+$/, '')}/v2/ja/${path}`
}

export const fetchEnglishSets = () => fetchList(inRepository('sets/en.json'))
export const fetchEnglishCards = (setId: string) => fetchList(inRepository(`cards/en/${setId}.json`))
export const fetchJapaneseSets = () => fetchList(atTcgdex('sets'))
export const fetchJapaneseCards = () => fetchList(atTcgdex('cards'))
/**
 * The single set skips the id check of the lists, and an answer that is not an object becomes {}.
 * Callers must check the id themselves.
 */
export const fetchJapaneseSet = async (setId: string) =>
  asRecord(await fetchJsonWithTimeout(atTcgdex(`sets/${encodeURIComponent(setId)}`)))

/** Fetches a list's records. Those without an id are dropped, since they cannot be stored. */
async function fetchList(url: string) {
  const list = await fetchJsonWithTimeout(url)
  if (!Array.isArray(list)) throw new Error(`No list at ${url}`)
  // A numeric id is dropped too, since SourceRecord promises a string.
  return asRecords(list).filter((record): record is SourceRecord => typeof record.id === 'string')
}

async function fetchJsonWithTimeout(url: string): Promise<unknown> {
  const answer = await requestProvider(url, {
    headers: { 'User-Agent': 'Holvane-PokemonImport/1.0', Accept: 'application/json' },
    timeoutMs: FETCH_TIMEOUT_MS,
  })
  if (!answer.ok) throw new Error(`HTTP ${answer.status} fetching ${url}`)
  return JSON.parse(answer.text)
}
