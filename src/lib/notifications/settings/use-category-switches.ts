import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { isNativePlatform } from '@/lib/app/native/bridge'
import { messageOf } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'
import { updateNotificationPrefs } from '@/lib/push.functions'
import type { NotificationCategory } from '../notification-kinds'
import { notificationPrefsQuery } from './prefs-queries'

type Change = { key: NotificationCategory; isOn: boolean }
type LastSave = { status: 'idle' | 'success' | 'error'; error?: string }

export type CategorySwitches = ReturnType<typeof useCategorySwitches>

/**
 * The category switches. Each shows its latest change while that is being saved, and the saved value
 * otherwise.
 */
export function useCategorySwitches(userId: string) {
  const queryClient = useQueryClient()
  const query = notificationPrefsQuery(userId)
  const { data: stored, isError, refetch } = useQuery(query)
  const [unsaved, setUnsaved] = useState<Change[]>([])
  const [lastSave, setLastSave] = useState<LastSave>({ status: 'idle' })

  const saving = useMutation({
    // The phone app has no other button that switches pushes on.
    mutationFn: ({ key, isOn }: Change) =>
      updateNotificationPrefs({
        data: { [key]: isOn, ...(isOn && isNativePlatform() && { push_enabled: true }) },
      }),
    onSuccess: ({ prefs }) => {
      queryClient.setQueryData(query.queryKey, prefs)
      // Responses can arrive out of order, so the saved row is refetched.
      void queryClient.invalidateQueries({ queryKey: query.queryKey })
      setLastSave({ status: 'success' })
      toast.success('Notification preference updated')
    },
    onError: (failure) => {
      const error = messageOf(failure) || 'Could not save preference'
      setLastSave({ status: 'error', error })
      toast.error(error)
    },
    onSettled: (_saved, _error, change) =>
      setUnsaved((changes) => changes.filter((other) => other !== change)),
  })

  const isOn = (key: NotificationCategory) =>
    unsaved.findLast((change) => change.key === key)?.isOn ?? stored?.[key] ?? false

  return {
    isLoaded: stored !== undefined,
    hasFailed: isError && !stored,
    retry: refetch,
    lastSave,
    isOn,
    toggle: (key: NotificationCategory) => {
      const change = { key, isOn: !isOn(key) }
      setLastSave({ status: 'idle' })
      setUnsaved((changes) => [...changes, change])
      saving.mutate(change)
    },
  }
}
