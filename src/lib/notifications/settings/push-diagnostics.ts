import { isInIframe, isPreviewHost } from '@/lib/app/pwa/service-worker'
import { VAPID_PUBLIC_KEY } from '@/lib/app/site'

/** This browser's support for push, its permission and its subscription, read without asking the server. */
export type PushDiagnostics = {
  supported: boolean
  permission: NotificationPermission | 'unsupported'
  swActive: boolean
  hasSub: boolean
  /** Whether the page is in a frame or on a preview host, where browsers can't subscribe. */
  isPreview: boolean
  vapidConfigured: boolean
}

export function isPushSupported(): boolean {
  return (
    typeof window !== 'undefined' &&
    'serviceWorker' in navigator &&
    'PushManager' in window &&
    'Notification' in window
  )
}

export const isSubscribed = ({ hasSub, permission }: PushDiagnostics) => hasSub && permission === 'granted'

/** Reads the browser's state. Registers nothing and shows no prompt. */
export async function readPushDiagnostics(): Promise<PushDiagnostics> {
  const supported = isPushSupported()
  const registration = supported ? await navigator.serviceWorker.getRegistration('/').catch(() => null) : null
  return {
    supported,
    permission: supported ? Notification.permission : 'unsupported',
    swActive: Boolean(registration?.active || registration?.installing || registration?.waiting),
    hasSub: Boolean(await registration?.pushManager.getSubscription().catch(() => null)),
    isPreview: isInIframe() || isPreviewHost(),
    vapidConfigured: VAPID_PUBLIC_KEY.length > 20,
  }
}
