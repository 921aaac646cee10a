/*
 * Opens a dialog in which the alerts of one watched card variant can be edited, saved or dropped
 * together with the watch. The form loads the saved rules, lays the user's unsaved changes over
 * them and passes the merged form to the save function of the watch hook. That hook also receives
 * the callback that closes the dialog.
 */
import { useQuery } from '@tanstack/react-query'
import { type FormEvent, useState } from 'react'
import { Button } from '@/components/ui/button'
import { Dialog, DialogBody, DialogContent, DialogFooter } from '@/components/ui/dialog'
import { QueryError } from '@/components/ui/query-error'
import { nameSection, variantKey } from '@/lib/discovery/price-alerts/alert-rule'
import { type AlertForm, toAlertForm } from '@/lib/discovery/watches/alert-form'
import { useVariantWatch, type VariantWatch } from '@/lib/discovery/watches/use-variant-watch'
import { variantAlertsQuery } from '@/lib/discovery/watches/watch-queries'
import { AlertFields } from './AlertFields'

type WatchAlertsModalProps = VariantWatch & { open: boolean; onOpenChange: (open: boolean) => void }

/**
 * Edits a watch's alerts. It may stay mounted while closed: each opening, and each variant, starts from the
 * saved rules.
 */
export function WatchAlertsModal({ open, onOpenChange, ...watch }: WatchAlertsModalProps) {
  // These three values identify the variant. They also form the key of the form below, so another
  // variant remounts it and unsaved changes can't carry over.
  const { cardCode, raritySection, variantIndex, cardName } = watch
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent
        title="Watch Card"
        description={`${cardName} — ${nameSection(raritySection, variantIndex)}`}
      >
        <WatchForm
          key={variantKey(cardCode, raritySection, variantIndex)}
          watch={watch}
          onDone={() => onOpenChange(false)}
        />
      </DialogContent>
    </Dialog>
  )
}

function WatchForm({ watch, onDone }: { watch: VariantWatch; onDone: () => void }) {
  const { cardCode, raritySection, variantIndex, isWatched } = watch
  const stored = useQuery(variantAlertsQuery({ cardCode, raritySection, variantIndex }))
  const { save, unwatch, isSaving, isBusy } = useVariantWatch(watch, onDone)
  // Holds only the fields that the user touched, not a copy of the saved rules. The form can
  // therefore render before the rules arrive and needs no effect to fill it in afterwards.
  const [changes, setChanges] = useState<Partial<AlertForm>>({})
  // A failed save may have added the watch, but not its alerts. The form must still show them then.
  const [wasWatched] = useState(isWatched)
  // The order matters, since changes must win over saved values. If the rules say PHP and the
  // changes hold only JPY as the currency, the form has JPY and keeps the saved checkboxes and
  // amounts.
  const form = { ...toAlertForm(stored.data ?? [], wasWatched), ...changes }
  // Until the rules are loaded, the form is built from an empty list. Saving is blocked for that
  // time, as it would submit those defaults instead of the stored alerts.
  const isLoaded = stored.data !== undefined

  function submit(event: FormEvent) {
    // Keeps the browser from submitting the form itself, which would reload the page.
    event.preventDefault()
    save(form)
  }

  return (
    <form className="contents" onSubmit={submit}>
      <DialogBody>
        {stored.isLoadingError ? (
          <QueryError compact message="Couldn't load your alerts." onRetry={stored.refetch} />
        ) : (
          <AlertFields
            form={form}
            disabled={!isLoaded || isBusy}
            onChange={(change) => setChanges({ ...changes, ...change })}
          />
        )}
      </DialogBody>
      <DialogFooter>
        {isWatched && (
          <Button disabled={isBusy} onClick={unwatch}>
            Unwatch
          </Button>
        )}
        <Button
          type="submit"
          variant="main"
          disabled={!isLoaded || (isBusy && !isSaving)}
          busy={isSaving}
          busyLabel="Saving…"
        >
          Save Alerts
        </Button>
      </DialogFooter>
    </form>
  )
}
