import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useCallback, useEffect, useRef, useState } from 'react'
import { toast } from '@/lib/base/toast'
import { hasDeclinedPush } from '@/lib/notifications/declined-push'
import { sendTestPush } from '@/lib/push.functions'
import { disablePush, enablePush } from './browser-push'
import { notificationPrefsQuery } from './prefs-queries'
import { isPushSupported, type PushDiagnostics, readPushDiagnostics } from './push-diagnostics'

const ENABLING_FAILED = 'Could not enable push'

/** The push settings of this browser. `diagnostics` is `null` until the browser's state has been read. */
export function useBrowserPush(userId: string) {
  const queryClient = useQueryClient()
  const [diagnostics, setDiagnostics] = useState<PushDiagnostics | null>(null)
  const refreshDiag = useCallback(() => readPushDiagnostics().then(setDiagnostics), [])
  const hasTried = useRef(false)

  async function showChange() {
    await refreshDiag()
    await queryClient.invalidateQueries({ queryKey: notificationPrefsQuery(userId).queryKey })
  }

  const enabling = useMutation({
    mutationFn: (_how: { isSilent: boolean }) => {
      hasTried.current = true
      return enablePush(userId).then(showChange)
    },
    onSuccess: (_done, { isSilent }) => {
      if (!isSilent) toast.success('This device is now subscribed.')
    },
    onError: (error, { isSilent }) => {
      // Updates only the permission, because a subscription that the server hasn't saved must not be shown.
      setDiagnostics((known) => known && { ...known, permission: Notification.permission })
      if (!isSilent) toast.error(error.message || ENABLING_FAILED)
    },
  })
  const disabling = useMutation({
    mutationFn: () => {
      hasTried.current = true
      return disablePush(userId).then(showChange)
    },
    onSuccess: () => {
      enabling.reset()
      toast.success('Push notifications disabled')
    },
    onError: (error) => toast.error(error.message || 'Could not disable push'),
  })
  const testing = useMutation({
    mutationFn: () => sendTestPush(),
    onSuccess: ({ sent }) =>
      sent > 0
        ? toast.success(`Sent test push to ${sent} device(s)`)
        : toast.message('No devices subscribed yet'),
    onError: (error) => toast.error(error.message || 'Test failed'),
  })

  useEffect(() => {
    void refreshDiag()
    // On the first visit, the service worker is still being installed.
    if (isPushSupported()) void navigator.serviceWorker.ready.then(refreshDiag)
  }, [refreshDiag])

  // If the browser has the permission but lost its subscription, subscribes it again without asking. Does so
  // once per visit, unless the member has switched push off in this browser.
  const { mutate: enable } = enabling
  const hasLostSubscription =
    diagnostics?.permission === 'granted' &&
    !diagnostics.isPreview &&
    !diagnostics.hasSub &&
    !hasDeclinedPush(userId)
  useEffect(() => {
    if (!hasLostSubscription || hasTried.current) return
    hasTried.current = true
    enable({ isSilent: true })
  }, [hasLostSubscription, enable])

  return {
    diagnostics,
    isBusy: enabling.isPending || disabling.isPending,
    lastError: enabling.error && (enabling.error.message || ENABLING_FAILED),
    enable: () => enable({ isSilent: false }),
    disable: () => disabling.mutate(),
    sendTest: () => testing.mutate(),
  }
}
