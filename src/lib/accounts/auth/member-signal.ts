let stay = new AbortController()

/**
 * Ends when whoever is signed in now has gone: signed out here, in another tab or on another device, or replaced by
 * another member. What was begun in their name must not go on as a visitor, or as the next member.
 */
export const memberSignal = () => stay.signal

/** For the auth context. */
export function endStay() {
  const ended = stay
  stay = new AbortController()
  ended.abort(new Error('This was not saved, because you were signed out meanwhile.'))
}
