/*
 * Shows the findings about message delivery: the direct tests, the registration flow, the
 * environment, the push state and the saved tokens. Most values come from the findings, while the
 * environment section also reads the loaded push module and the platform itself. A value that
 * isn't there yet is replaced by a hint or a plain "(none)".
 */
import { isNativePlatform } from '@/lib/app/native/bridge'
import { useMounted } from '@/lib/base/use-mounted'
import { startOfToken } from '@/lib/notifications/device-previews'
import type { PushDebugState } from '@/lib/notifications/native-push/push-debug-state'
import { PUSH_PLUGIN_NAME } from '@/lib/notifications/native-push/push-plugin'
import { PUSH_MODULE } from '@/lib/notifications/push-debug/bridge-checks'
import type { Findings } from '@/lib/notifications/push-debug/workbench'
import { DebugSection, Output, Rows } from './debug-parts'

/** The delivery of messages to this phone: the server's tests, the registration and the saved tokens. */
export function DeliverySections({ findings }: { findings: Findings }) {
  // An empty flowLog joins to an empty string, which Output treats like a missing log, so the hint
  // stays until the first entry. Two entries "a" and "b" become two lines, because Output keeps
  // line breaks.
  return (
    <>
      <DebugSection title="Direct FCM test (bypasses notifications + trigger)">
        <Output text={findings.directFcmResult} hint="(press Send Direct FCM Test)" />
      </DebugSection>
      <DebugSection title="Fanout diagnostic (inserts notification + calls fanout URL directly)">
        <Output text={findings.fanoutResult} hint="(press Run fanout diagnostic)" />
      </DebugSection>
      <DebugSection title="Registration flow">
        <Rows
          rows={{
            'listeners attached': findings.hasListeners ?? false,
            'FCM token': findings.flowToken || '(none yet)',
            error: findings.flowError ?? '(none)',
          }}
        />
        <Output caption="log" text={findings.flowLog?.join('\n')} hint="(press Run full registration flow)" />
      </DebugSection>
      <Environment findings={findings} />
      <DebugSection title="Push state">
        <PushState state={findings.pushState} />
      </DebugSection>
      <DebugSection title="DB tokens for current user">
        <Output text={findings.tokens} hint="(press Refresh tokens)" />
      </DebugSection>
    </>
  )
}

function Environment({ findings }: { findings: Findings }) {
  const isMounted = useMounted()
  // Undefined until the findings hold plugins with an entry of this name. The three plugin rows
  // below then fall back to their "(press Check)" hints.
  const plugin = findings.plugins?.availability[PUSH_PLUGIN_NAME]
  // The ?? fallbacks replace only null and undefined, so a check that found false shows "false"
  // and not the hint. isNativePlatform() isn't called until isMounted is true, and its row shows
  // "false" before that. toSorted() returns a new array, which leaves the shared list of exports
  // in its own order.
  return (
    <DebugSection title="Environment">
      <Rows
        rows={{
          'isNativePlatform()': isMounted && isNativePlatform(),
          user: findings.user ?? '(press Refresh tokens)',
          'Push module loaded': PUSH_MODULE.isLoaded,
          'Push module exports': PUSH_MODULE.exports.toSorted().join(', ') || '(none)',
          'Push plugin imported': plugin?.imported ?? '(press Check)',
          'Push plugin live': plugin?.live ?? '(press Check)',
          'Push plugin in headers': plugin?.inHeaders ?? '(press Check)',
          'isPluginAvailable()': findings.pluginAvailable ?? '(press Test isPluginAvailable())',
        }}
      />
    </DebugSection>
  )
}

function PushState({ state }: { state?: PushDebugState }) {
  // Without a text, Output shows just the hint. The check also lets the code below read the
  // state's fields directly.
  if (!state) return <Output hint={'Press "Check native status" or "Re-run initNativePush()".'} />
  return (
    <Rows
      rows={{
        initialized: state.initialized,
        isNative: state.isNative,
        permission: state.permission,
        'register() called': state.registerCalled,
        'FCM token': state.token ? startOfToken(state.token, 28) : '(none)',
        'registration error': state.registrationError ?? '(none)',
        'server register OK': state.serverRegisterOk,
        'server register error': state.serverRegisterError ?? '(none)',
        'last log': state.lastLog ?? '(none)',
      }}
    />
  )
}
