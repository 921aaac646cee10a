/** Returns the title of a card or set and, if that is a translation, the original name to show below it. */
export function pokemonNames(name: string | null, english: string | null, fallback: string) {
  return english && english !== name
    ? { title: english, original: name }
    : { title: name || fallback, original: null }
}
