/*
 * Checks which listings are good enough for the showcase, and how they are scored and labelled.
 * Each case changes a few columns of one plain listing.
 */
import { expect, test } from 'vitest'
import { DAY } from '@/lib/base/time-units'
import { badgeFor, type Candidate, passesQuality, scoreRow } from './featured-rules'

const now = Date.parse('2026-06-01T00:00:00Z')
const daysAgo = (days: number) => new Date(now - days * DAY).toISOString()
/**
 * Scores 0 by itself: after 30 days nothing is left for recency, and the title has no rare
 * keyword. Its price is exactly the minimum.
 */
const plain: Candidate = { title: 'Nami', price: 200, image_url: 'photo', created_at: daysAgo(30) }

test.each<[Candidate, boolean]>([
  [{}, true],
  [{ price: 150 }, false],
  [{ price: 150, seller_verified: true }, true],
  [{ image_url: null }, false],
  [{ is_suspicious: true }, false],
  [{ is_duplicate_of: 'other' }, false],
])('%j is good enough: %s', (row, passes) => {
  expect(passesQuality({ ...plain, ...row })).toBe(passes)
})

// Two saves and one offer give 3.5 * 2 + 3 = 10, which is added below. A bump one day ago gives
// 0.15 * 28 = 4.2, and 99 views give 2.5 * ln(100) = 11.51.
test.each<[Candidate, number, string]>([
  [{ is_featured: true }, 0, 'Featured Grail'],
  [{ bumped_at: daysAgo(1) }, 4.2, 'Spotlight'],
  [{ view_count: 99 }, 11.51, 'Spotlight'],
  [{ title: 'Nami ALT ART', is_trending: true }, 37, 'Trending'],
  [{ rarity: 'Secret Rare', seller_verified: true }, 40, 'Verified'],
  [{ grading_company: 'PSA', grade: '10', is_featured: true }, 30, 'PSA 10'],
])('%j scores %d on top of its saves and offers, with the badge "%s"', (row, score, badge) => {
  expect(scoreRow({ ...plain, ...row }, { saves: 2, liveOffers: 1 }, now)).toBeCloseTo(score + 10)
  expect(badgeFor(row, 'smart')).toBe(badge)
})
