type Names = { display_name: string | null; username: string | null }

/** A name for accounts of which only the id is known, or not even that. */
export const shortId = (id: string | null, fallback = '?') => id?.slice(0, 8) ?? fallback

export const shownName = (profile: Names | null | undefined, id: string) =>
  profile?.display_name || profile?.username || shortId(id)
