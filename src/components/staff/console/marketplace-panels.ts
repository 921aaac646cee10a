import { lazy } from 'react'

// The marketplace's tabs. Each is fetched when it is first opened, so a moderator never fetches an admin's.

export const OverviewTab = lazy(async () => ({ default: (await import('./OverviewTab')).OverviewTab }))
export const AnalyticsTab = lazy(async () => ({ default: (await import('./AnalyticsTab')).AnalyticsTab }))
export const ModerationList = lazy(async () => ({
  default: (await import('@/components/staff/moderation/ModerationList')).ModerationList,
}))
export const OpenReports = lazy(async () => ({
  default: (await import('@/components/staff/moderation/OpenReports')).OpenReports,
}))
export const UserList = lazy(async () => ({
  default: (await import('@/components/staff/moderation/UserList')).UserList,
}))
export const StrikeList = lazy(async () => ({
  default: (await import('@/components/staff/moderation/StrikeList')).StrikeList,
}))
export const AdminTrustPanel = lazy(async () => ({
  default: (await import('@/components/sellers/trust/admin/AdminTrustPanel')).AdminTrustPanel,
}))
export const BreakerApplicationsPanel = lazy(async () => ({
  default: (await import('@/components/community/breaks/BreakerApplicationsPanel')).BreakerApplicationsPanel,
}))
export const SellerVerificationsPanel = lazy(async () => ({
  default: (await import('@/components/sellers/verification/SellerVerificationsPanel'))
    .SellerVerificationsPanel,
}))
export const AdminShowcasePanel = lazy(async () => ({
  default: (await import('@/components/discovery/home/pins/AdminShowcasePanel')).AdminShowcasePanel,
}))
