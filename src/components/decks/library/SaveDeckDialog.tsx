/*
 * Collects a name, format and notes for a loaded deck, checks the deck's integrity, and saves it.
 * Submitting builds the row from the form and the deck, then the mutation validates `lookups` and
 * passes the report on together with the row. Reports add up over the attempts of one opening,
 * because a later attempt is told whether an earlier one failed. The parent holds the format and
 * notes, while the name and the reports belong to this dialog.
 */
import { useQueryClient } from '@tanstack/react-query'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { Field } from '@/components/ui/field'
import { FormFields } from '@/components/ui/form-fields'
import { Input } from '@/components/ui/input'
import { Notice } from '@/components/ui/notice'
import { Select } from '@/components/ui/select'
import { Textarea } from '@/components/ui/textarea'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { toast } from '@/lib/base/toast'
import type { DeckVisibility } from '@/lib/decks/library/deck-file'
import {
  type DeckIntegrityReport,
  type DeckMap,
  validateDeckIntegrity,
} from '@/lib/decks/library/deck-integrity'
import { type DeckToSave, saveCheckedDeck } from '@/lib/decks/library/save-checked-deck'
import { markSavedDecksStale } from '@/lib/decks/publishing/publishing-queries'
import { MAX_DECK_NAME, MAX_DECK_NOTES } from '@/lib/decks/publishing/saved-deck'

/**
 * `list` is the text that gets saved, while the integrity check looks only at `lookups`. Both must
 * therefore describe the same deck, or the report says nothing about what is stored.
 */
export type LoadedDeck = {
  list: string
  lookups: DeckMap
  /** What is saved, such as "Player Deck". */
  label: string
  defaultName?: string
  leaderCode?: string | null
  leaderName?: string | null
}

/**
 * Held by the parent, so edits go out through `onDetailsChange` and survive this dialog.
 */
type Details = { format: string; notes: string }

type SaveDeckDialogProps = {
  deck: LoadedDeck
  visibility: DeckVisibility
  details: Details
  onDetailsChange: (details: Details) => void
  onClose: () => void
}

const FORMATS = ['OP', 'EB', 'ST', 'Mixed']

/** Mounted anew for each opening, so that the name and the checks start afresh. */
export function SaveDeckDialog({ deck, visibility, details, onDetailsChange, onClose }: SaveDeckDialogProps) {
  const queryClient = useQueryClient()
  // `||` rather than `??`, so that an empty default name also gives way to the label: '' with the
  // label "Player Deck" starts as "Player Deck".
  const [name, setName] = useState(deck.defaultName || deck.label)
  // One report for each completed check, oldest first. Only the newest is shown, but the older
  // ones still decide `hasFailedBefore`.
  const [checks, setChecks] = useState<DeckIntegrityReport[]>([])
  const lastCheck = checks.at(-1)

  const save = useSaveRow({
    async mutationFn(fields: DeckToSave, row) {
      const report = await validateDeckIntegrity([deck.lookups])
      // Recorded before the save is tried, so that a failed check can be shown even if
      // `saveCheckedDeck` then throws.
      setChecks([...checks, report])
      // `checks` is still the array from the render that created this function, so it leaves out
      // the report just made. On a first attempt it is empty and `hasFailedBefore` is false; on a
      // second attempt after a failed check it is true.
      return saveCheckedDeck(fields, report, { hasFailedBefore: checks.some(({ ok }) => !ok), row })
    },
    success: (saved) => `Saved "${saved.deck_name}" (${saved.visibility})`,
    onSuccess: () => markSavedDecksStale(queryClient),
  })

  // Refuses a blank list before any check or request starts. The form's default submission is
  // cancelled because it would reload the page.
  function submit(event: FormEvent) {
    event.preventDefault()
    if (!deck.list.trim()) return toast.error('Deck list is empty')
    // A name of only spaces is replaced by the label, and blank notes become null: '  ' is saved
    // as null, ' fast ' as 'fast'. The list itself is sent untrimmed. A missing leader becomes
    // null, so that the row has the same fields either way.
    const fields = {
      deck_name: name.trim() || deck.label,
      leader_code: deck.leaderCode ?? null,
      leader_name: deck.leaderName ?? null,
      list: deck.list,
      visibility,
      format: details.format,
      notes: details.notes.trim() || null,
    }
    // If this dialog was closed in the meantime, `onClose` isn't called, so it can't close one that was
    // opened later.
    save.mutate(fields, { onSuccess: onClose })
  }

  // `open` is fixed, so the only change the dialog can ask for is to close. `onClose` can
  // therefore stand in for `onOpenChange` and ignore its argument.
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent
        title={`Save ${deck.label}`}
        description={
          <>
            Visibility: <b className="uppercase">{visibility}</b>
            {visibility !== 'private' && ' (admin)'}
          </>
        }
      >
        <form className="contents" onSubmit={submit}>
          <DialogBody>
            <FormFields isSending={save.isPending}>
              <Field label="Name">
                <Input
                  placeholder="Deck name"
                  maxLength={MAX_DECK_NAME}
                  value={name}
                  onChange={(event) => setName(event.target.value)}
                />
              </Field>
              <Field label="Format">
                <Select
                  value={details.format}
                  onChange={(event) => onDetailsChange({ ...details, format: event.target.value })}
                >
                  {FORMATS.map((format) => (
                    <option key={format} value={format}>
                      {format}
                    </option>
                  ))}
                </Select>
              </Field>
              <Field label="Notes">
                <Textarea
                  rows={3}
                  placeholder="Notes (optional)"
                  maxLength={MAX_DECK_NOTES}
                  value={details.notes}
                  onChange={(event) => onDetailsChange({ ...details, notes: event.target.value })}
                />
              </Field>
            </FormFields>
            {lastCheck && !lastCheck.ok && <FailedCheck report={lastCheck} />}
          </DialogBody>
          <DialogFooter>
            <Button disabled={save.isPending} onClick={onClose}>
              Cancel
            </Button>
            <Button type="submit" variant="main" busy={save.isPending}>
              Save
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}

/**
 * Missing cards are listed by code, but unparseable lines only by their number. Each part is left
 * out when it has no entries, so a report may show just one of them.
 */
function FailedCheck({ report: { missingCodes, unparseableKeys } }: { report: DeckIntegrityReport }) {
  return (
    <Notice tone="warn">
      <b className="font-semibold">Deck integrity</b>
      {missingCodes.length > 0 && <p>Missing: {missingCodes.join(', ')}</p>}
      {unparseableKeys.length > 0 && <p>Unparseable lines: {unparseableKeys.length}</p>}
    </Notice>
  )
}
