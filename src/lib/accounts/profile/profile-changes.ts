import type { Tables, TablesUpdate } from '@/lib/backend/database-types'
import { storePhoto } from '@/lib/backend/store-photo'
import { supabase } from '@/lib/backend/supabase'
import { type ProfileDraft, toProfileChanges } from './profile-draft'

export const AVATAR_TYPES = ['image/jpeg', 'image/png', 'image/webp']
const MAX_AVATAR_BYTES = 3 * 1024 * 1024
const TEN_YEARS = 315_360_000

export function saveProfile(profile: Tables<'profiles'>, draft: ProfileDraft) {
  return updateProfile(profile.id, toProfileChanges(draft, profile, Date.now()))
}

/** Returns why a file can't be used as an avatar, or `undefined`. */
export function validateAvatar(file: File): string | undefined {
  if (!AVATAR_TYPES.includes(file.type)) return 'Use a JPG, PNG, or WebP image.'
  if (file.size > MAX_AVATAR_BYTES) return 'Image must be 3MB or smaller.'
}

/**
 * Uploads an avatar. Its bucket is private, so the profile contains a signed URL that works for everybody.
 */
export async function uploadAvatar(userId: string, file: File) {
  const path = await storePhoto(file, {
    bucket: 'avatars',
    name: `${userId}/${Date.now()}`,
    // Even a PNG of this size stays below the limit.
    maxDim: 800,
    quality: 0.92,
    mimeType: file.type,
  })
  const link = await supabase.storage.from('avatars').createSignedUrl(path, TEN_YEARS)
  if (link.error) throw link.error
  await updateProfile(userId, { avatar_url: link.data.signedUrl })
}

async function updateProfile(id: string, changes: TablesUpdate<'profiles'>) {
  const { data } = await supabase.from('profiles').update(changes).eq('id', id).select('id').throwOnError()
  if (data.length === 0) throw new Error("Your profile couldn't be saved. Please sign in again.")
}
