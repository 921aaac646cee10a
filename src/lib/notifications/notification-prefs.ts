import type { Tables } from '@/lib/backend/database-types'
import { ADMIN_BYPASS_TYPES, categoryFor, type NotificationCategory } from './notification-kinds'

export type NotificationPrefs = Tables<'notification_prefs'>
export type PrefSwitches = Record<'push_enabled' | NotificationCategory, boolean>

/**
 * The switches of a new row: every category is off until the member switches it on. Members without a row get
 * all pushes.
 */
export const DEFAULT_NOTIFICATION_PREFS: PrefSwitches = {
  push_enabled: false,
  messages: false,
  auctions: false,
  lf: false,
  marketplace: false,
  reviews: false,
  promotions: false,
}

export function findReasonToSkip(
  type: string,
  prefs: Partial<PrefSwitches> | null,
): 'push disabled' | 'category disabled' | null {
  if (prefs?.push_enabled === false) return 'push disabled'
  if (!ADMIN_BYPASS_TYPES.has(type) && prefs?.[categoryFor(type)] === false) return 'category disabled'
  return null
}
