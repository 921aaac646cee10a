/*
 * The card that turns push notifications on or off for the current device. useBrowserPush supplies
 * the diagnostics and the actions, and the rest is derived from the diagnostics on each render:
 * the icon, the status sentence, the buttons and the checklist. The actions aren't awaited here,
 * so their progress and failure come back through isBusy and lastError.
 */
import { BellIcon, BellOffIcon, CheckIcon, XIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { Skeleton } from '@/components/ui/skeleton'
import { cn } from '@/lib/base/cn'
import { plainMessage } from '@/lib/base/plain-message'
import { isSubscribed, type PushDiagnostics } from '@/lib/notifications/settings/push-diagnostics'
import { useBrowserPush } from '@/lib/notifications/settings/use-browser-push'

export function PushCard({ userId }: { userId: string }) {
  const { diagnostics, isBusy, lastError, enable, disable, sendTest } = useBrowserPush(userId)
  // Without diagnostics it isn't known whether the device is subscribed, so a placeholder stands
  // in for the whole card.
  if (!diagnostics) return <Skeleton className="h-96 rounded-md" />
  const isOn = isSubscribed(diagnostics)
  const Icon = isOn ? BellIcon : BellOffIcon
  // The two groups of buttons exclude each other through isOn. A browser without support, if not
  // subscribed, gets neither. The enable button stays visible but disabled when the permission is
  // denied or the page runs in the preview, and the status sentence then gives the reason.
  return (
    <Panel className="grid grid-cols-1 gap-4">
      <div className="flex items-start gap-3">
        <span
          className={cn(
            'grid size-10 shrink-0 place-items-center rounded-full bg-current/12',
            isOn ? 'text-gold' : 'text-ink-soft',
          )}
        >
          <Icon aria-hidden className="size-5" />
        </span>
        <div>
          <h2>Push notifications</h2>
          <p role="status" className="mt-0.5 text-ink-soft text-md">
            {describeStatus(diagnostics)}
          </p>
        </div>
      </div>
      {isOn && (
        <div className="flex flex-wrap gap-2.5 *:grow">
          <Button disabled={isBusy} onClick={disable}>
            Disable on this device
          </Button>
          <Button variant="ghost" onClick={sendTest}>
            Send test
          </Button>
        </div>
      )}
      {diagnostics.supported && !isOn && (
        <Button
          variant="main"
          disabled={diagnostics.permission === 'denied' || diagnostics.isPreview}
          busy={isBusy}
          busyLabel="Enabling…"
          onClick={enable}
        >
          Enable on this device
        </Button>
      )}
      {lastError && (
        <p role="alert" className="wrap-anywhere rounded-sm border border-bad/45 px-3 py-2 text-bad text-sm">
          {plainMessage(lastError)}
        </p>
      )}
      <Diagnostics {...diagnostics} />
    </Panel>
  )
}

/**
 * The order matters, because the first match decides. What blocks push comes before the
 * subscription: a device with a subscription but a denied permission reads as blocked, not as
 * subscribed. With support, no preview, the permission "default" and no subscription, the last
 * sentence is reached.
 */
function describeStatus(diagnostics: PushDiagnostics): string {
  if (!diagnostics.supported) return "Your browser doesn't support web push."
  if (diagnostics.isPreview) {
    return 'Open the published site to enable push (the Brenvik preview iframe blocks subscriptions).'
  }
  if (diagnostics.permission === 'denied') {
    return 'Blocked in your browser settings — enable notifications for this site.'
  }
  if (isSubscribed(diagnostics)) return 'This device is subscribed.'
  return 'Enable to receive notifications even when the app is closed.'
}

function Diagnostics({
  supported,
  vapidConfigured,
  isPreview,
  permission,
  swActive,
  hasSub,
}: PushDiagnostics) {
  // Each check is phrased so that a tick is the good answer, which is why isPreview is negated.
  // Only "granted" earns a tick for the permission. With "default" the row gets a cross, and its
  // label shows the actual value in brackets.
  return (
    <section className="border-line/70 border-t pt-3">
      <h3 className="text-md">Diagnostics</h3>
      <ul className="mt-2 grid gap-1.5 text-sm">
        <DiagRow ok={supported} label="Browser supports web push" />
        <DiagRow ok={vapidConfigured} label="VAPID key configured" />
        <DiagRow ok={!isPreview} label="Running outside preview iframe" />
        <DiagRow ok={permission === 'granted'} label={`Notification permission (${permission})`} />
        <DiagRow ok={swActive} label="Service worker active" />
        <DiagRow ok={hasSub} label="Push subscription active" />
        <DiagRow ok={hasSub} label="Device registered with server" />
      </ul>
    </section>
  )
}

function DiagRow({ ok, label }: { ok: boolean; label: string }) {
  // The tick or cross is the only sign of the result, so the icon carries "Yes" or "No" as its
  // label for screen readers.
  const Icon = ok ? CheckIcon : XIcon
  return (
    <li className={cn('flex items-center gap-2', !ok && 'text-ink-faint')}>
      <Icon role="img" aria-label={ok ? 'Yes' : 'No'} className={cn('size-4 shrink-0', ok && 'text-good')} />
      {label}
    </li>
  )
}
