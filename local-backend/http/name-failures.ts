/**
 * `fetch` says only "fetch failed" and hides the reason where few log lines look. This adds the address and the code of
 * the reason. Not its text, which may quote a header with a key.
 */
export function nameFetchFailures() {
  const { fetch } = globalThis
  globalThis.fetch = async (input, init) => {
    try {
      return await fetch(input, init)
    } catch (error) {
      const { cause } = error as { cause?: { code?: string } }
      if (error instanceof TypeError && cause?.code) {
        const { origin } = new URL(input instanceof Request ? input.url : input)
        error.message += `: ${origin} (${cause.code})`
      }
      throw error
    }
  }
}
