/*
 * Gathers the marketplace panels under one import for `admin-tabs`. Each entry gives `lazyPart` a
 * function that imports a module, and the name of the export to take from it. If a panel is
 * renamed, that string has to change with it.
 */
import { lazyPart } from '@/components/ui/lazy-part'

// The marketplace's tabs. Each one's code is loaded when it is first opened, so moderators never load the
// tabs that only admins see.

export const OverviewTab = lazyPart(() => import('./OverviewTab'), 'OverviewTab')
export const AnalyticsTab = lazyPart(() => import('./AnalyticsTab'), 'AnalyticsTab')
/**
 * Serves four tabs, pending, flagged, approved and sold, which differ only in the `tab` prop they
 * pass.
 */
export const ModerationList = lazyPart(
  () => import('@/components/staff/moderation/ModerationList'),
  'ModerationList',
)
export const OpenReports = lazyPart(() => import('@/components/staff/moderation/OpenReports'), 'OpenReports')
export const UserList = lazyPart(() => import('@/components/staff/moderation/UserList'), 'UserList')
export const StrikeList = lazyPart(() => import('@/components/staff/moderation/StrikeList'), 'StrikeList')
export const AdminTrustPanel = lazyPart(
  () => import('@/components/sellers/trust/admin/AdminTrustPanel'),
  'AdminTrustPanel',
)
export const BreakerApplicationsPanel = lazyPart(
  () => import('@/components/community/breaks/BreakerApplicationsPanel'),
  'BreakerApplicationsPanel',
)
export const SellerVerificationsPanel = lazyPart(
  () => import('@/components/sellers/verification/SellerVerificationsPanel'),
  'SellerVerificationsPanel',
)
export const AdminShowcasePanel = lazyPart(
  () => import('@/components/discovery/home/pins/AdminShowcasePanel'),
  'AdminShowcasePanel',
)
