import { afterEach, expect, test, vi } from 'vitest'
import { dismiss, isDismissed, isOnboardingEligible, trackOnboarding } from './onboarding'

const NOW = Date.parse('2026-03-22T12:00:00Z')
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test.each([
  [undefined, true],
  ['no date', true],
  ['2026-04-01T00:00:00Z', true],
  ['2026-03-01T12:00:00.001Z', true],
  ['2026-03-01T12:00:00.000Z', false],
])('an account created at %s is shown the onboarding: %s', (createdAt, isEligible) => {
  vi.useFakeTimers({ now: NOW })
  expect(isOnboardingEligible(createdAt)).toBe(isEligible)
})

test('a dismissal is remembered for its own surface, and nothing breaks without storage', () => {
  expect(isDismissed('tip.sell')).toBe(true)
  const stored = new Map<string, string>()
  const localStorage = {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  }
  vi.stubGlobal('window', { localStorage })
  dismiss('tip.sell')
  expect([isDismissed('tip.sell'), isDismissed('tip.lf')]).toEqual([true, false])
  expect([...stored.keys()]).toEqual(['holvane.onboarding.v1.tip.sell'])

  const holvaneTrack = () => {
    throw new Error('blocked')
  }
  vi.stubGlobal('window', { holvaneTrack })
  dismiss('tip.sell')
  trackOnboarding('onboarding_shown', { surface: 'welcome' })
  expect(isDismissed('tip.sell')).toBe(false)
})
