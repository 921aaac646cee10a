import { setTimeout as pause } from 'node:timers/promises'
import { failureMessage } from '@/lib/base/message-of'
import { normalizeSetCode } from '@/lib/catalogue/one-piece/set-codes'
import { fetchCardPrintings } from '@/lib/providers/card-api/card-api.server'
import {
  type CardApiRecord,
  pickImage,
  pickName,
  pickText,
} from '@/lib/providers/card-api/card-api-values.server'
import { pickNum } from '@/lib/providers/lenient-readers'
import { type ImportedCard, type Importer, splitTraits, writeImportedCards } from './imported-card'
import { assignVariantCodes } from './variant-codes'

/** How many card numbers one request has time for. The admin starts another request for the rest. */
const RANGE_CAP = 160
const PAUSE_MS = 60

type Range = { setCode: string; fromNumber: number; toNumber: number }

/** Imports a range of a set's cards from the public card API. If one fails, the others are still imported. */
export async function importCardRange(range: Range, importer: Importer) {
  if (range.toNumber < range.fromNumber) throw new Error('toNumber must be >= fromNumber')
  const setCode = range.setCode.toUpperCase()
  const attempted = Math.min(range.toNumber - range.fromNumber + 1, RANGE_CAP)
  const written: string[] = []
  const failures: string[] = []
  let notFound = 0

  for (let number = range.fromNumber; number < range.fromNumber + attempted; number++) {
    const code = `${setCode}-${String(number).padStart(3, '0')}`
    try {
      const printings = await fetchCode(code)
      if (printings.length === 0) {
        notFound++
        continue
      }
      await writeImportedCards(printings, importer)
      written.push(...printings.map((printing) => printing.code))
    } catch (error) {
      failures.push(`${code}: ${failureMessage(error)}`)
    }
    await pause(PAUSE_MS)
  }

  return {
    setCode,
    attempted,
    imported: written.length,
    notFound,
    errors: failures.length,
    errorSamples: failures.slice(0, 5),
    importedSamples: written.slice(0, 40),
  }
}

export type SetBackfillReport = Awaited<ReturnType<typeof importCardRange>>

async function fetchCode(code: string) {
  const records = await fetchCardPrintings(code)
  // Listings refer to the resulting codes, so the same printings must always get the same ones.
  records.sort((a, b) => printingKey(a).localeCompare(printingKey(b), 'en', { numeric: true }))
  const printings = records.flatMap((record) => normalizeVariant(record, code) ?? [])
  return assignVariantCodes(printings.filter((printing) => isCanonicalMatch(printing.code, code)))
}

/**
 * Returns a key that sorts a card's plain printing, OP01-001, before a parallel one, OP01-001_p1. The URLs of
 * images can't do that, since some have a random part.
 */
const printingKey = (record: CardApiRecord) =>
  `${pickText(record.card_image_id, record.card_image)} ${record.card_name}`

/** Returns whether a printing belongs to the requested code. For OP13-001, the API also returns OP13-0010. */
const isCanonicalMatch = (code: string, asked: string) =>
  code === asked || code.startsWith(`${asked}_`) || code.startsWith(`${asked}-`)

function normalizeVariant(record: CardApiRecord, askedCode: string): ImportedCard | null {
  const code = pickText(record.card_set_id) ?? askedCode
  const name = pickName(record)
  if (!name) return null
  const setOfCode = code.split('-')[0]
  const set = pickText(record.set_id, setOfCode)
  return {
    code: code.toUpperCase(),
    name,
    // The API gives sets that came out together a common id, such as OP14-EB04.
    set_code: set?.match(/\d-/) ? normalizeSetCode(setOfCode) : set,
    type: pickText(record.card_type),
    color: pickText(record.card_color),
    // Leaders have Life in place of a cost.
    cost: pickNum(record.card_cost, record.life),
    power: pickNum(record.card_power),
    counter: pickNum(record.counter_amount),
    // Prices know promos as P.
    rarity: pickText(record.rarity)?.replace(/^PR$/, 'P') ?? null,
    effect: pickText(record.card_text),
    trigger_text: pickText(record.trigger_text, record.trigger),
    traits: splitTraits(pickText(record.card_family, record.family)),
    traitLine: pickText(record.sub_types),
    image_url: pickImage(record),
    source: 'api_import',
  }
}
