import { expect, test } from 'vitest'
import type { Tables } from '@/lib/backend/database-types'
import { draftProfile, toProfileChanges } from './profile-draft'

const NOW = Date.parse('2026-03-31T00:00:00Z')

test.each([
  ['Ana', null, 'Ana'],
  [' Ana ', null, 'Ana'],
  ['Ana', '2026-03-01T00:00:00Z', 'Ana'],
  ['Ana', '2026-03-01T00:00:01Z', undefined],
  ['Binder & Sleeves', null, undefined],
  [' ', null, undefined],
])('the name %j, last changed %s, is saved as %s', (displayName, changedAt, saved) => {
  const profile = {
    display_name: 'Binder & Sleeves',
    display_name_changed_at: changedAt,
    preferred_meetup_area: 'BGC',
  } as Tables<'profiles'>
  const changes = toProfileChanges({ ...draftProfile(profile), displayName, meetupArea: '' }, profile, NOW)
  expect(changes.display_name).toBe(saved)
  expect(changes).toMatchObject({ bio: '', location: '', preferred_meetup_area: null })
})
