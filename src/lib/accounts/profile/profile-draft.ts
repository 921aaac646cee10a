import type { Tables } from '@/lib/backend/database-types'
import { findDisplayNameUnlock } from './display-name-rule'

type Profile = Tables<'profiles'>

/** The parts of a profile that its owner can edit, as the form's fields contain them. */
export type ProfileDraft = {
  displayName: string
  location: string
  bio: string
  meetupArea: string
  favoriteGames: string[]
  shipping: string[]
}

export function draftProfile(profile: Profile): ProfileDraft {
  return {
    displayName: profile.display_name,
    location: profile.location ?? '',
    bio: profile.bio ?? '',
    meetupArea: profile.preferred_meetup_area ?? '',
    favoriteGames: profile.favorite_games,
    shipping: profile.preferred_shipping,
  }
}

/** Returns the columns to save. An empty, unchanged or locked display name is left out. */
export function toProfileChanges(draft: ProfileDraft, profile: Profile, now: number) {
  const name = draft.displayName.trim()
  const isRenamed =
    name !== '' &&
    name !== profile.display_name &&
    !findDisplayNameUnlock(profile.display_name_changed_at, now)
  return {
    location: draft.location,
    bio: draft.bio,
    preferred_meetup_area: draft.meetupArea || null,
    favorite_games: draft.favoriteGames,
    preferred_shipping: draft.shipping,
    ...(isRenamed && { display_name: name }),
  }
}
