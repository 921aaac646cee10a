/** Details of the Android app that the download page offers. */
export const APP_VERSION = '1.4.0'
export const BUILD_NUMBER = '140'
export const RELEASE_DATE = 'June 1, 2026'
export const APK_SIZE = '~12 MB'

export const WHATS_NEW = [
  {
    title: 'Push Notifications',
    description: 'Real-time alerts for messages, offers, bids, and sales.',
  },
  {
    title: 'Marketplace Improvements',
    description: 'Faster browsing, refreshed listing cards, and better search.',
  },
  {
    title: 'Auction Updates',
    description: 'Hardened bid validation, Buy Out flow, and live current bid sync.',
  },
  { title: 'Bug Fixes', description: 'Stability and performance improvements across the app.' },
]
