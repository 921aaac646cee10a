import type { Tables } from '@/lib/backend/database-types'
import { findDisplayNameUnlock } from './display-name-rule'

type Profile = Tables<'profiles'>

/** What the owner may write of a profile, as the fields of the editor hold it. */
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

/** The columns to write. A name that is empty, unchanged or locked stays as it is, and the rest is saved. */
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
