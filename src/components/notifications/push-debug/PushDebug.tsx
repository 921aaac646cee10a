/*
 * Puts the push tests and their results on one page. The buttons come from DEBUG_ACTIONS, and
 * pressing one hands its action to the workbench's guard. The findings then flow down to the two
 * groups of sections, which only display them.
 */
import { useSyncExternalStore } from 'react'
import { Button } from '@/components/ui/button'
import { getCurrentPushToken } from '@/lib/notifications/native-push/native-push'
import { subscribePushDebug } from '@/lib/notifications/native-push/push-debug-state'
import { DEBUG_ACTIONS } from '@/lib/notifications/push-debug/debug-actions'
import { useWorkbench } from '@/lib/notifications/push-debug/use-workbench'
import { BridgeSections } from './BridgeSections'
import { DeliverySections } from './DeliverySections'

/**
 * A developer's workbench for push notifications on phones. Every test only affects the user's own rows and
 * devices.
 */
export function PushDebug() {
  const { findings, running, guard } = useWorkbench()
  // React reads the token again when subscribePushDebug reports a change. The last argument is the
  // snapshot for server rendering, where there is no token.
  const token = useSyncExternalStore(subscribePushDebug, getCurrentPushToken, () => null)
  // While running holds a name, all buttons are disabled, so no second test can be started from
  // here.
  return (
    <div className="grid grid-cols-1 gap-3">
      <h1>Push debug</h1>
      <div className="grid grid-cols-2 gap-2 sm:grid-cols-4">
        {DEBUG_ACTIONS.map((action) => (
          <Button
            key={action.name}
            className="wrap-anywhere px-1 text-xs"
            disabled={running !== null}
            onClick={() => guard(action)}
          >
            {action.label}
          </Button>
        ))}
      </div>
      <p role="status" className="min-h-5 text-ink-soft text-sm">
        {running && `running: ${running}…`}
      </p>
      <DeliverySections findings={findings} />
      <BridgeSections findings={findings} />
      <p role="status" className="wrap-anywhere text-sm empty:hidden">
        {findings.resultLine}
      </p>
      <p className="text-ink-soft text-sm">In-memory token: {token ? 'yes' : 'no'}</p>
    </div>
  )
}
