import { runFanoutDiagnostic, sendDirectFcmTest } from '@/lib/push-debug.functions'
import { toJson } from '../format-error'
import { initNativePush } from '../native-push/native-push'
import { getPushDebugState } from '../native-push/push-debug-state'
import { pushPlugin } from '../native-push/push-plugin'
import {
  call,
  check,
  dumpPlugins,
  dumpRuntime,
  dumpVersions,
  readNativeSnapshot,
  readPlugins,
  testAvailability,
} from './bridge-checks'
import { askServer, insertTestNotification, refreshTokens } from './delivery-checks'
import { runRegistrationFlow } from './registration-flow'
import type { Workbench } from './workbench'

export type DebugAction = { name: string; label: string; run: (bench: Workbench) => unknown }

/** The page's actions, in the order of their buttons. */
export const DEBUG_ACTIONS: DebugAction[] = [
  {
    name: 'status',
    label: 'Check native status',
    run: ({ note }) => note({ plugins: readPlugins(), pushState: getPushDebugState() }),
  },
  {
    name: 'init',
    label: 'Re-run initNativePush()',
    run: async ({ router, note }) => {
      await initNativePush(router)
      note({ pushState: getPushDebugState() })
    },
  },
  {
    name: 'plugin-available',
    label: 'Test isPluginAvailable()',
    run: check('isPluginAvailable', 'pluginAvailable', testAvailability),
  },
  {
    name: 'check-permissions',
    label: 'Test checkPermissions()',
    run: check('checkPermissions', 'permissionsResult', async () => ({
      permissionsResult: toJson(await pushPlugin().checkPermissions(), 2),
      pushState: getPushDebugState(),
    })),
  },
  { name: 'tokens', label: 'Refresh tokens', run: refreshTokens },
  { name: 'dump-plugins', label: 'Dump plugin map', run: check('dumpPlugins', null, dumpPlugins) },
  {
    name: 'dump-runtime',
    label: 'Dump runtime objects',
    run: check('dumpRuntime', 'runtimeDump', dumpRuntime),
  },
  {
    name: 'dump-versions',
    label: 'Dump package versions',
    run: check('dumpVersions', 'versionDump', dumpVersions),
  },
  { name: 'call-check', label: 'Call checkPermissions()', run: call('checkPermissions') },
  { name: 'call-request', label: 'Call requestPermissions()', run: call('requestPermissions') },
  { name: 'call-register', label: 'Call register()', run: call('register') },
  {
    name: 'native-snapshot',
    label: 'Read native push snapshot',
    run: check('native snapshot', 'nativeSnapshot', readNativeSnapshot),
  },
  { name: 'full-flow', label: 'Run full registration flow', run: runRegistrationFlow },
  { name: 'send', label: 'Send test push', run: insertTestNotification },
  {
    name: 'direct-fcm',
    label: 'Send Direct FCM Test',
    run: askServer('directFcmResult', 'sending…', sendDirectFcmTest),
  },
  {
    name: 'fanout-diag',
    label: 'Run fanout diagnostic',
    run: askServer('fanoutResult', 'running…', runFanoutDiagnostic),
  },
]
