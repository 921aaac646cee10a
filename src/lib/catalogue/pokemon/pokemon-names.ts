/** Returns the title of a Japanese card or set, its English name, and the original name to show below it. */
export function pokemonNames(name: string | null, english: string | null, fallback: string) {
  return english && english !== name
    ? { title: english, original: name }
    : { title: name || fallback, original: null }
}
