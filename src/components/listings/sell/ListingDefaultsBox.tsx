import { RotateCcwIcon, SaveIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { Spinner } from '@/components/ui/spinner'
import { Switch } from '@/components/ui/switch'
import { toDefaults } from '@/lib/listings/sell/sell-row'
import type { SellFormState } from '@/lib/listings/sell/use-sell-form'

/** Saves the terms above as defaults for the seller's next listings. */
export function ListingDefaultsBox({ sell: { form, defaults, change } }: { sell: SellFormState }) {
  const { saved, isBusy, isSaving } = defaults
  const save = () => defaults.save(toDefaults(form))
  const reset = () =>
    window.confirm('Reset your saved listing defaults?') &&
    defaults.reset(undefined, { onSuccess: () => change({ isSavingTerms: false }) })

  return (
    <Panel asChild className="grid gap-2">
      <section aria-label="Listing Defaults">
        <h3 className="flex items-center gap-2">
          Listing Defaults {isBusy && <Spinner className="size-4" />}
        </h3>
        <p className="text-ink-soft text-sm">
          Your next listings will automatically use the same payment, shipping, delivery, and meet-up
          settings.
        </p>
        <Switch
          label="Save these settings as my defaults"
          checked={form.isSavingTerms}
          disabled={isBusy}
          onChange={(event) => {
            change({ isSavingTerms: event.target.checked })
            if (event.target.checked) save()
          }}
        />
        <p role="status" className="text-ink-faint text-sm">
          {form.isSavingTerms || saved ? 'Using saved listing defaults' : 'No defaults saved yet'}
        </p>
        <div className="flex flex-wrap gap-2">
          <Button size="sm" disabled={isBusy} onClick={save}>
            {isSaving ? <Spinner /> : <SaveIcon aria-hidden />}
            Save Defaults Now
          </Button>
          <Button size="sm" variant="quiet" disabled={isBusy || !saved} onClick={reset}>
            <RotateCcwIcon aria-hidden />
            Reset Defaults
          </Button>
        </div>
      </section>
    </Panel>
  )
}
