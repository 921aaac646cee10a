/*
 * Wraps the steps of a card form as console actions: a photo is read into a draft, and a draft is
 * saved through `saveCard` or `repairReportedCard`. Both saves return the card's code, which
 * `report` puts into the success message. The saving actions differ mainly in the queries they
 * name in `refreshes`.
 */
import { browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import { extractCardFromImage } from '@/lib/dozad-card-ocr.functions'
import { consoleAction } from '@/lib/providers/use-console-action'
import { type CardDraft, draftFromReading, readDraft } from './card-draft'
import type { CardPicture } from './card-picture'
import { CARD_SEARCH_KEY, pendingReportsQuery } from './card-upkeep-queries'
import { repairReportedCard, saveCard } from './save-card'

const lastDraft = browserStore<object>('holvane.ocrDraft', () => ({}), isRecord)

/** Returns whether the browser could save the draft. */
export const keepDraft = (draft: CardDraft) => lastDraft.tryWrite(readDraft(draft))

export const readPhoto = consoleAction({
  async run({ picture, draft }: { picture: CardPicture; draft: CardDraft | null }) {
    const reading = await extractCardFromImage({ data: { imageDataUrl: picture.dataUrl } })
    // Hands over the draft passed in, or null, together with the new reading, and returns the raw
    // text beside the resulting draft.
    return { draft: draftFromReading(reading, draft), rawText: reading.rawText }
  },
  report: () => [['success', 'OCR complete — review the extracted fields']],
  failure: 'OCR failed',
})

export const approveCard = consoleAction({
  run: saveCard,
  report: (code) => [['success', `Saved ${code} to card database`]],
  failure: 'Save failed',
})

export const correctCard = consoleAction({
  run: saveCard,
  report: (code) => [['success', `Saved ${code}`]],
  refreshes: [CARD_SEARCH_KEY],
  failure: 'Save failed',
})

/**
 * Takes only the key from `pendingReportsQuery`, so the queue's key is spelled out in one place.
 */
export const repairReport = consoleAction({
  run: repairReportedCard,
  report: (code) => [['success', `Saved ${code}`]],
  refreshes: [pendingReportsQuery().queryKey],
  failure: 'Save failed',
})
