type Names = { display_name: string | null; username: string | null }

/**
 * Returns a name for an account without a known profile: the start of its id, or `fallback` if the id is
 * null.
 */
export const shortId = (id: string | null, fallback = '?') => id?.slice(0, 8) ?? fallback

export const displayNameOf = (profile: Names | null | undefined, id: string) =>
  profile?.display_name || profile?.username || shortId(id)
