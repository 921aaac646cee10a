import type { Run } from '@/lib/audits/frame/audit'
import { inChunks } from '@/lib/base/in-chunks'
import { probeSource } from '@/lib/decks/lookup/probe-source'
import type { DozadCardRow } from '@/lib/dozad-cards'
import { getCardsByCodes } from '@/lib/dozad-cards.functions'
import { collectCards, countCopies, type Examination, type ExaminedCard, referencesOf } from './deck-cards'
import type { SelectedDeck } from './deck-selection'

const CODES_PER_CALL = 200
const LONGEST_CODE = 40

/** Reads the rows of the decks' cards, then calls `askOutside` card by card until the run is cancelled. */
export async function examineCards<Outside>(
  decks: SelectedDeck[],
  run: Run,
  askOutside: (code: string, row: DozadCardRow | undefined) => Promise<Outside> | Outside,
): Promise<Examination<Outside>> {
  const collected = collectCards(decks)
  run.setProgress(0, collected.length)
  const rows = await readRows(collected.map(({ code }) => code))
  await run.pause()

  const cards: ExaminedCard<Outside>[] = []
  for (const card of collected) {
    if (run.signal.aborted) break
    const row = rows.get(card.code)
    cards.push({ ...card, row, outside: await askOutside(card.code, row) })
    run.setProgress(cards.length, collected.length)
  }
  const examined = new Set(cards.map(({ code }) => code))
  const isReached = (deck: SelectedDeck) => referencesOf(deck).some(({ code }) => examined.has(code))
  return {
    decks: cards.length < collected.length ? decks.filter(isReached) : decks,
    totalRefs: countCopies(cards.flatMap((card) => card.references)),
    codeCount: collected.length,
    cards,
  }
}

/** Throws if a call fails, since its cards would all seem to be missing. */
async function readRows(texts: string[]): Promise<Map<string, DozadCardRow>> {
  // A single invalid code would make the whole call fail.
  const codes = texts.filter((text) => text.trim() !== '' && text.length <= LONGEST_CODE)
  const rows = new Map<string, DozadCardRow>()
  for (const chunk of inChunks(codes, CODES_PER_CALL)) {
    const answer = await getCardsByCodes({ data: { codes: chunk } })
    for (const row of answer) rows.set(row.code.toUpperCase(), row)
  }
  return rows
}

export const askCardApi = async (code: string) => (await probeSource('external', code)).card
