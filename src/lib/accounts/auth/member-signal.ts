let member = new AbortController()

/**
 * Ends when whoever is signed in now has gone: signed out here, in another tab or on another device, or replaced by
 * another member. What was begun in their name must not go on as a visitor, or as the next member.
 */
export const memberSignal = () => member.signal

/** For the auth context. */
export function endMemberSignal() {
  const gone = member
  member = new AbortController()
  gone.abort(new Error('This was not saved, because you were signed out meanwhile.'))
}
