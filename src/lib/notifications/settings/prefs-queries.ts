import { queryOptions } from '@tanstack/react-query'
import { getNotificationPrefs } from '@/lib/push.functions'

export const notificationPrefsQuery = (userId: string) =>
  queryOptions({ queryKey: ['notif-prefs', userId], queryFn: () => getNotificationPrefs() })
