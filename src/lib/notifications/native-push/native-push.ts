import type { AnyRouter } from '@tanstack/react-router'
import {
  getLiveNativeBridge,
  isNativePlatform,
  type NativePushMessage,
  safeNativeCall,
} from '@/lib/app/native/bridge'
import { messageOf } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'
import { deactivatePushToken, registerPushToken } from '@/lib/push-tokens.functions'
import { startOfToken } from '../device-previews'
import { formatError, toJson } from '../format-error'
import { openNotification } from '../open-notification'
import { getPushDebugState, logPush, recordPush } from './push-debug-state'
import { isUndecided, PUSH_PLUGIN_NAME, pushPlugin } from './push-plugin'
import { readPushedPath } from './pushed-path'

/**
 * The phone's push token. It stays the same after a sign-out, because it belongs to the installed app, not to
 * the account.
 */
export const getCurrentPushToken = () => getPushDebugState().token

/** Registers the phone for pushes, once in each run of the app and only inside the shell. Never throws. */
export async function initNativePush(router: AnyRouter) {
  const isNative = isNativePlatform()
  recordPush({ isNative })
  if (getPushDebugState().initialized) return logPush('[push] initNativePush skipped — already initialized')
  if (!isNative) return logPush('[push] initNativePush skipped — not native')

  const isAvailable = safeNativeCall(() => getLiveNativeBridge().isPluginAvailable?.(PUSH_PLUGIN_NAME))
  logPush('[push] isPluginAvailable(PushNotifications) =', String(Boolean(isAvailable)))
  // Set before the first `await`, so that concurrent calls add the listeners only once.
  recordPush({ initialized: true })
  logPush('[push] initNativePush starting')
  try {
    if (!(await obtainPermission())) return logPush('[push] permission not granted, aborting')
    await addListeners(router)
    recordPush({ registerCalled: true })
    await pushPlugin().register()
    logPush('[push] register() called')
  } catch (error) {
    logPush('[push] init failed', formatError(error, { isDetailed: false }))
  }
}

/** Registers the phone's token for the account that is signed in now. */
export async function registerCurrentPushToken() {
  const token = getCurrentPushToken()
  if (!token) return
  try {
    await registerPushToken({ data: { token, platform: 'android' } })
    recordPush({ serverRegisterOk: true, serverRegisterError: null })
    logPush('[push] registerPushToken OK')
  } catch (error) {
    recordPush({ serverRegisterOk: false, serverRegisterError: messageOf(error) })
    logPush('[push] registerPushToken FAILED', messageOf(error))
  }
}

/** Stops the account's pushes to this phone. Must be called before the account signs out. Never throws. */
export async function deactivateCurrentPushToken() {
  const token = getCurrentPushToken()
  if (!token) return
  await deactivatePushToken({ data: { token } }).catch((error) =>
    logPush('[push] deactivatePushToken FAILED', messageOf(error)),
  )
}

async function obtainPermission(): Promise<boolean> {
  let permission = await pushPlugin().checkPermissions()
  recordPush({ permission: permission.receive })
  logPush('[push] checkPermissions', permission.receive)
  if (isUndecided(permission)) {
    permission = await pushPlugin().requestPermissions()
    recordPush({ permission: permission.receive })
    logPush('[push] requestPermissions →', permission.receive)
  }
  return permission.receive === 'granted'
}

async function addListeners(router: AnyRouter) {
  const plugin = pushPlugin()
  await plugin.onRegistration(({ token }) => {
    recordPush({ token, registrationError: null })
    logPush('[push] registration token', startOfToken(token))
    void registerCurrentPushToken()
  })
  await plugin.onRegistrationError((error) => {
    recordPush({ registrationError: toJson(error) })
    logPush('[push] registrationError', toJson(error))
  })
  await plugin.onReceived((message) => {
    recordPush({ lastReceived: message })
    logPush('[push] received', message)
    showMessage(router, message)
  })
  await plugin.onTapped((action) => {
    recordPush({ lastAction: action })
    openPage(router, readPushedPath(action.notification?.data?.url))
  })
}

function showMessage(router: AnyRouter, { title, body, data }: NativePushMessage) {
  const path = readPushedPath(data?.url)
  toast.message(title || 'Holvane', {
    description: body,
    action: path && { label: 'Open', onClick: () => openPage(router, path) },
  })
}

function openPage(router: AnyRouter, path: string | undefined) {
  if (!path) return
  try {
    openNotification(router, path)
  } catch {
    window.location.assign(path)
  }
}
