/*
 * Declares the home page's sections as lazy components. Each call gives lazyPart a function that
 * imports the module and the name of the export to use from it. The import sits inside a function
 * because a direct one would load the module at once.
 */
import { lazyPart } from '@/components/ui/lazy-part'

// Each section is a separate script file, so that a visitor only loads those to which they scroll.

export const HolvaneInsightsHomeCard = lazyPart(
  () => import('@/components/collector/insights/HolvaneInsightsHomeCard'),
  'HolvaneInsightsHomeCard',
)

/**
 * The string has to match the export's name in the module, so renaming the component there means
 * changing it here as well. A normal import of the same module elsewhere in the page's code would
 * undo the split.
 */
export const MarketplaceHighlights = lazyPart(
  () => import('./MarketplaceHighlights'),
  'MarketplaceHighlights',
)

export const LiveActivityFeed = lazyPart(
  () => import('@/components/discovery/activity/LiveActivityFeed'),
  'LiveActivityFeed',
)

export const PersonalizedSection = lazyPart(() => import('./PersonalizedSection'), 'PersonalizedSection')

export const GlobalTrendingByGameSection = lazyPart(
  () => import('@/components/discovery/related/GlobalTrendingByGame'),
  'GlobalTrendingByGameSection',
)

export const MarketPulse = lazyPart(() => import('./MarketPulse'), 'MarketPulse')

export const HotLFRequests = lazyPart(() => import('./HotLFRequests'), 'HotLFRequests')

export const RecentlyVerifiedSales = lazyPart(
  () => import('./RecentlyVerifiedSales'),
  'RecentlyVerifiedSales',
)

export const LFDiscoveryStrip = lazyPart(() => import('./LFDiscoveryStrip'), 'LFDiscoveryStrip')

export const LFRecentlyFound = lazyPart(
  () => import('@/components/community/lf/LFRecentlyFound'),
  'LFRecentlyFound',
)

export const UpcomingEventsPreview = lazyPart(
  () => import('./UpcomingEventsPreview'),
  'UpcomingEventsPreview',
)

export const MovingCards = lazyPart(() => import('./MovingCards'), 'MovingCards')
