/** A Japanese card or set leads with its English name, and keeps its own under it. */
export function pokemonNames(name: string | null, english: string | null, fallback: string) {
  return english && english !== name
    ? { title: english, original: name }
    : { title: name || fallback, original: null }
}
