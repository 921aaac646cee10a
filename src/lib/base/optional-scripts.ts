const failures = new WeakSet<Error>()

/** Takes why a script did not load that the user hasn't asked for. No page is reloaded to get it. */
export function doWithout(error: unknown) {
  if (error instanceof Error) failures.add(error)
}

export const isDoneWithout = (error: unknown) => error instanceof Error && failures.has(error)
