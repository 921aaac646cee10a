import { ST07_METADATA } from '@/data/starter-decks/st07-metadata'
import type { CardInput } from '@/lib/catalogue/one-piece/card-schema'
import { clearCardDbCache } from '@/lib/dozad-cards'
import { saveOver } from './save-card'
import { auditCoverage } from './starter-audits'
import { type WithRow, withRows } from './starter-cards'

/** Adds a row with code and name for every starter card that has none. */
export async function seedStarterCards() {
  const before = await auditCoverage()
  const absent = before.filter(({ row }) => !row).map(({ code, name, row }) => ({ code, name, row }))
  const inserted = await saveEach(absent, '[starter-seed] failed for')
  return { inserted, skipped: before.length - absent.length, cards: await auditCoverage() }
}

/** Saves the details of ST07's cards. Existing rows are only replaced if their source is "bandai_starter". */
export async function seedSt07() {
  const cards = await withRows(ST07_METADATA.map((card) => ({ ...card, set_code: 'ST07' })))
  const replaceable = cards.filter(({ row }) => !row || row.source === 'bandai_starter')
  const upserted = await saveEach(replaceable, '[st07-seed] failed for')
  return { upserted, preserved: cards.length - replaceable.length }
}

/** Saves the cards one by one, skips those that fail, and returns how many were saved. */
async function saveEach(cards: WithRow<CardInput>[], complaint: string) {
  let saved = 0
  for (const { row, ...card } of cards) {
    try {
      await saveOver(row, { ...card, source: 'bandai_starter' })
      saved++
    } catch (error) {
      console.error(complaint, card.code, error)
    }
  }
  clearCardDbCache()
  return saved
}
