import { splitAtCommas } from '@/lib/base/split-at-commas'
import { resolveCardImage } from '@/lib/catalogue/cards/card-images'
import type { CardInput } from '@/lib/catalogue/one-piece/card-schema'
import { saveCardOverride } from '@/lib/decks/lookup/card-overrides'
import { type DozadCardRow, saveCardDb } from '@/lib/dozad-cards'
import { getCardByCode } from '@/lib/dozad-cards.functions'
import { resolveMissingCard } from '@/lib/dozad-missing-cards.functions'
import { type CardDraft, findNumberErrors, readDraft } from './card-draft'
import { uploadCardImage } from './card-picture'

const MAX_ADDRESS = 20_000

/** Saves changes to a card. `saveCardDb` replaces the whole row, so the other columns are sent as stored. */
export function saveOver(stored: DozadCardRow | null | undefined, changes: CardInput) {
  const isNewPicture = Boolean(changes.image_url) && changes.image_url !== stored?.image_url
  return saveCardDb({ ...stored, source: 'manual', ...changes, approved: true, dropsImageCopy: isNewPicture })
}

export type CardSave = {
  draft: CardDraft
  source: 'ocr' | 'manual'
  /** A newly chosen picture. */
  file?: File
  /**
   * The code that the form was opened for. If the form is saved under another card's code, its empty fields
   * don't overwrite that card's values.
   */
  openedFor?: string
}

/** Saves the picture, then the row that everybody sees, then this browser's override. Returns the code. */
export async function saveCard(save: CardSave): Promise<string> {
  if (!save.draft.code.trim() || !save.draft.name.trim()) throw new Error('Code and name are required')
  const row = await storeDraft(save)
  const { code, name, set_code: set, type, color, cost, power, counter, rarity, effect } = row
  saveCardOverride({
    code,
    name,
    set,
    type,
    color,
    cost,
    power,
    counter,
    rarity,
    effect,
    imageUrl: resolveCardImage(row),
  })
  return code
}

/**
 * Saves the row that everybody sees, then resolves the report. If resolving fails, the call can be retried.
 */
export async function repairReportedCard({ reportId, draft }: { reportId: string; draft: CardDraft }) {
  if (!draft.name.trim()) throw new Error('Name required')
  const { code } = await storeDraft({ draft, source: 'manual' }, { traits: splitAtCommas(draft.traits) })
  await resolveMissingCard({ data: { id: reportId, notes: 'Repaired via manual entry' } })
  return code
}

async function storeDraft({ draft, source, file, openedFor }: CardSave, more?: Pick<CardInput, 'traits'>) {
  const [wrong] = Object.entries(findNumberErrors(draft))
  if (wrong) throw new Error(`Check the ${wrong[0]}: ${wrong[1].toLowerCase()}`)
  const { code, name, set, imageUrl, ...values } = readDraft(draft)
  const stored = await getCardByCode({ data: { code } })

  // A form filled from an override contains the URL of our own copy, which must not replace the original URL.
  const keptAddress = imageUrl && imageUrl === stored?.holvane_image_url ? stored.image_url : imageUrl
  const image_url = file ? await uploadCardImage(code, file) : keptAddress
  if (image_url && image_url.length > MAX_ADDRESS)
    throw new Error(`image_url too long (${image_url.length} chars)`)

  const fields = { ...values, set_code: set, image_url }
  const isAnotherCard = openedFor !== undefined && openedFor !== code
  const carried = Object.entries(fields).filter(([, value]) => value !== null || !isAnotherCard)
  return saveOver(stored, { code, name, source, ...Object.fromEntries(carried), ...more })
}
