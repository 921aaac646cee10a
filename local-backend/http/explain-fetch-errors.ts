/**
 * Adds the URL's origin and the cause's code to the errors of `fetch`, which only say "fetch failed". The
 * cause's message is left out, since it may quote a header with a key.
 */
export function explainFetchErrors() {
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
