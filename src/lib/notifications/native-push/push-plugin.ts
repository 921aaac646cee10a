import { nativePlugin, type PushPermission } from '@/lib/app/native/bridge'

export const PUSH_PLUGIN_NAME = 'PushNotifications'

/** Returns the shell's push plugin. Throws in a browser, and in a shell without this plugin. */
export const pushPlugin = () => nativePlugin(PUSH_PLUGIN_NAME)

/** Whether the user has not decided yet, so that a request for permission shows a prompt. */
export function isUndecided({ receive }: PushPermission): boolean {
  return receive === 'prompt' || receive === 'prompt-with-rationale'
}
