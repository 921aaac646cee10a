import { lazy } from 'react'

// Each is a script file of its own: the first visit pays for none that nobody scrolls to.

export const HolvaneInsightsHomeCard = lazy(async () => ({
  default: (await import('@/components/collector/insights/HolvaneInsightsHomeCard')).HolvaneInsightsHomeCard,
}))

export const MarketplaceHighlights = lazy(async () => ({
  default: (await import('./MarketplaceHighlights')).MarketplaceHighlights,
}))

export const LiveActivityFeed = lazy(async () => ({
  default: (await import('@/components/discovery/activity/LiveActivityFeed')).LiveActivityFeed,
}))

export const PersonalizedSection = lazy(async () => ({
  default: (await import('./PersonalizedSection')).PersonalizedSection,
}))

export const GlobalTrendingByGameSection = lazy(async () => ({
  default: (await import('@/components/discovery/related/GlobalTrendingByGame')).GlobalTrendingByGameSection,
}))

export const MarketPulse = lazy(async () => ({ default: (await import('./MarketPulse')).MarketPulse }))

export const HotLFRequests = lazy(async () => ({ default: (await import('./HotLFRequests')).HotLFRequests }))

export const RecentlyVerifiedSales = lazy(async () => ({
  default: (await import('./RecentlyVerifiedSales')).RecentlyVerifiedSales,
}))

export const LFDiscoveryStrip = lazy(async () => ({
  default: (await import('./LFDiscoveryStrip')).LFDiscoveryStrip,
}))

export const LFRecentlyFound = lazy(async () => ({
  default: (await import('@/components/community/lf/LFRecentlyFound')).LFRecentlyFound,
}))

export const UpcomingEventsPreview = lazy(async () => ({
  default: (await import('./UpcomingEventsPreview')).UpcomingEventsPreview,
}))

export const MovingCards = lazy(async () => ({ default: (await import('./MovingCards')).MovingCards }))
