/*
 * Shows the yen rate in use, the automatic and manual rates behind it, and the controls that
 * change them. One query loads the rate and hands it to three parts. ActiveRate can ask for a
 * fresh automatic rate, StoredRates only displays, and ManualRateForm saves the manual rate and
 * the override switch. The parts are separate components so that their actions and typed text
 * exist only once a rate has loaded.
 */
import { useQuery } from '@tanstack/react-query'
import { RefreshCwIcon } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import { ConsoleCard } from '@/components/providers/ConsoleCard'
import { Loaded } from '@/components/providers/Loaded'
import { Button } from '@/components/ui/button'
import { Checkbox } from '@/components/ui/checkbox'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { toast } from '@/lib/base/toast'
import type { YuyuteiRateInfo } from '@/lib/catalogue/exchange-rates/jpy-to-php'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import { formatYenRate, fromNow } from '@/lib/providers/yuyutei/console-texts'
import { consoleRateQuery, saveRate, syncRate } from '@/lib/providers/yuyutei/shop-queries'

/**
 * The last error is opt-in: without the flag, a failed sync shows only as "Last attempt" with its
 * time.
 */
type ExchangeRateCardProps = { title: string; note: string; showsLastError?: boolean }

/** The yen rate. There is only one, which the One Piece and Gundam consoles share. */
export function ExchangeRateCard({ title, note, showsLastError }: ExchangeRateCardProps) {
  return (
    <ConsoleCard title={title} note={note}>
      <Loaded query={useQuery(consoleRateQuery())}>
        {(rate) => (
          <>
            <ActiveRate rate={rate} />
            <StoredRates rate={rate} showsLastError={showsLastError} />
            <ManualRateForm rate={rate} />
          </>
        )}
      </Loaded>
    </ConsoleCard>
  )
}

/**
 * The source follows the override flag, so syncing while the override is on doesn't change what is
 * named here.
 */
function ActiveRate({ rate }: { rate: YuyuteiRateInfo }) {
  const sync = useConsoleAction(syncRate)
  return (
    <div className="flex flex-wrap items-center justify-between gap-3 rounded-sm bg-ground p-3">
      <div className="text-ink-soft text-sm">
        <p>Active rate</p>
        <p className="price text-ink text-xl">{formatYenRate(rate.activeRate)}</p>
        <p>Source: {rate.manualOverride ? 'Manual override' : 'Auto sync'}</p>
      </div>
      <Button size="sm" busy={sync.isPending} busyLabel="Sync now" onClick={() => sync.mutate()}>
        <RefreshCwIcon aria-hidden />
        Sync now
      </Button>
    </div>
  )
}

/**
 * The stored time belongs to the latest attempt, not necessarily a success. It reads "Synced" only
 * for status ok, and "Last attempt" for any other. The error appears only for status failed, and
 * if the caller asked for it.
 */
function StoredRates({ rate, showsLastError }: { rate: YuyuteiRateInfo; showsLastError?: boolean }) {
  return (
    <dl className="wrap-anywhere grid grid-cols-2 gap-3 text-ink-soft text-sm">
      <div>
        <dt>Auto rate</dt>
        <dd className="price text-ink text-md">{formatYenRate(rate.autoRate)}</dd>
        {rate.forexLastSyncedAt && (
          <dd className="text-xs">
            {rate.forexLastStatus === 'ok' ? 'Synced' : 'Last attempt'} {fromNow(rate.forexLastSyncedAt)}
            {rate.forexSource && ` · ${rate.forexSource}`}
          </dd>
        )}
        {showsLastError && rate.forexLastStatus === 'failed' && (
          <dd className="text-bad text-xs">{rate.forexLastError}</dd>
        )}
      </div>
      <div>
        <dt>Manual override rate</dt>
        <dd className="price text-ink text-md">{formatYenRate(rate.manualRate)}</dd>
        <dd className="text-xs">{rate.manualOverride ? 'Enabled' : 'Disabled'}</dd>
      </div>
    </dl>
  )
}

function ManualRateForm({ rate }: { rate: YuyuteiRateInfo }) {
  // Undefined means the field is untouched and shows the stored rate. An empty string is an edit,
  // so clearing the field leaves it empty instead of bringing the stored rate back.
  const [typed, setTyped] = useState<string>()
  // Dropping the typed text after an answer makes the field follow the stored rate again. The
  // checkbox shares this action, so a pending save of either kind disables the checkbox and makes
  // the button busy.
  const save = useConsoleAction(saveRate, { onAnswer: () => setTyped(undefined) })
  const text = typed ?? String(rate.manualRate ?? '')

  function submit(event: FormEvent) {
    // Without this, the browser would submit the form itself and reload the page.
    event.preventDefault()
    // An empty field becomes 0 and unreadable text becomes NaN, so the check below turns both
    // away. With "0.38" typed, 0.38 is saved.
    const jpyToPhp = Number(text)
    // This is the only check on the number, since the form turns off the browser's validation. The
    // input's step therefore doesn't limit precision: 0.38125 is accepted.
    if (Number.isFinite(jpyToPhp) && jpyToPhp > 0) save.mutate({ jpyToPhp })
    else toast.error('Enter a positive number')
  }

  return (
    <>
      <Checkbox
        id="manual-override"
        label="Use manual override instead of auto rate"
        checked={rate.manualOverride}
        disabled={save.isPending}
        onChange={(event) => save.mutate({ manualOverride: event.target.checked })}
      />
      <form noValidate onSubmit={submit} className="flex flex-wrap items-end gap-2">
        <Field label="Manual rate (¥1 = ₱)" className="min-w-40 flex-1 sm:max-w-56">
          <Input
            type="number"
            inputMode="decimal"
            step={0.0001}
            min={0}
            value={text}
            onChange={(event) => setTyped(event.target.value)}
          />
        </Field>
        <Button type="submit" busy={save.isPending}>
          Save manual
        </Button>
      </form>
    </>
  )
}
