import { ScanTextIcon } from 'lucide-react'
import { useState } from 'react'
import { NoReportYet, RawText } from '@/components/audits/frame/blocks'
import { Button } from '@/components/ui/button'
import { Collapsible } from '@/components/ui/collapsible'
import { FormFields } from '@/components/ui/form-fields'
import { toast } from '@/lib/base/toast'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { type CardDraft, toDraft } from '@/lib/staff/card-upkeep/card-draft'
import { approveCard, keepDraft, readPhoto } from '@/lib/staff/card-upkeep/card-form-actions'
import type { CardPicture } from '@/lib/staff/card-upkeep/card-picture'
import { CardFields, type FieldLook, PRINTED_FIELDS } from './CardFields'
import { PictureField } from './PictureField'

const FIELDS: FieldLook[] = [
  { name: 'code', label: 'Card code', placeholder: 'OP06-106', full: true },
  { name: 'name', label: 'Name', full: true },
  ...PRINTED_FIELDS,
  { name: 'effect', label: 'Effect text', placeholder: '[On Play] / [Trigger] …', full: true, rows: 6 },
]

/**
 * Adds a card from its photo. The recognised text is only a suggestion, and nobody but the admin checks it.
 */
export function CardImportTab() {
  const [picture, setPicture] = useState<CardPicture | null>(null)
  const [draft, setDraft] = useState<CardDraft | null>(null)
  const [rawText, setRawText] = useState<string | null>(null)
  const [isByHand, setIsByHand] = useState(false)
  const reading = useConsoleAction(readPhoto, {
    onAnswer(answer) {
      setDraft(answer.draft)
      setRawText(answer.rawText)
      setIsByHand(false)
    },
  })
  const save = useConsoleAction(approveCard, {
    onAnswer() {
      setPicture(null)
      setDraft(null)
      setRawText(null)
    },
  })

  function startByHand() {
    setDraft(toDraft({}))
    setIsByHand(true)
  }
  const source = isByHand ? 'manual' : 'ocr'

  return (
    // Disabled while sending: input for the next card would be lost when the response for this one arrives.
    <FormFields
      isSending={reading.isPending || save.isPending}
      className="grid min-w-0 grid-cols-1 items-start gap-5 md:grid-cols-2"
    >
      <div className="grid grid-cols-1 gap-2">
        <h3 className="font-semibold text-md">Card image</h3>
        <PictureField
          shown={picture?.dataUrl}
          empty="Upload a card image to begin."
          maxHeight={420}
          onChoose={setPicture}
        />
        <div className="flex gap-2 *:flex-1">
          <Button
            variant="ghost"
            className="px-2"
            disabled={!picture}
            busy={reading.isPending}
            busyLabel="Running OCR…"
            onClick={() => picture && reading.mutate({ picture, draft })}
          >
            <ScanTextIcon aria-hidden /> Run OCR
          </Button>
          <Button
            className="px-2"
            disabled={!draft}
            onClick={() => draft && keepDraft(draft) && toast.success('Draft saved locally')}
          >
            Save Draft
          </Button>
        </div>
        {rawText && (
          <Collapsible title="Raw OCR text">
            <RawText>{rawText}</RawText>
          </Collapsible>
        )}
      </div>
      <div className="grid grid-cols-1 gap-2">
        <h3 className="font-semibold text-md">Extracted fields</h3>
        {draft ? (
          <>
            <CardFields fields={FIELDS} draft={draft} onChange={setDraft} />
            <Button
              variant="main"
              busy={save.isPending}
              busyLabel="Saving…"
              // Fields that are empty, or unreadable on the photo, don't erase data of an existing card.
              onClick={() => save.mutate({ draft, file: picture?.file, source, openedFor: '' })}
            >
              Approve & Save Card
            </Button>
          </>
        ) : (
          <NoReportYet>
            Upload an image and run OCR — or{' '}
            <button type="button" className="touch-target relative text-gold underline" onClick={startByHand}>
              fill in the fields manually
            </button>
            .
          </NoReportYet>
        )}
      </div>
    </FormFields>
  )
}
