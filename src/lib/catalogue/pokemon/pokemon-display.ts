import { JP_TO_EN_POKEMON } from '@/data/pokemon-jp-name-map'

type NamedCard = {
  name: string | null
  /** Only "jp" counts as Japanese. */
  language: string | null
  /** English names of a Japanese card, derived by the catalogue import or edited by staff. */
  search_aliases: readonly string[] | null
}

export function resolveEnglishAlias({ name, language, search_aliases }: NamedCard): string | null {
  return language === 'jp' ? (search_aliases?.find(Boolean) ?? deriveEnglishAlias(name ?? '')) : null
}

/** Returns the name to show. For a Japanese card, it starts with the English name if that is known. */
export function formatPokemonDisplayName(card: NamedCard): string {
  const name = card.name ?? ''
  const alias = resolveEnglishAlias(card)
  if (!alias) return name
  const suffix = /(?:ex|EX|GX|V-UNION|VMAX|VSTAR|V)$/.exec(name)?.[0]
  const isMissing = suffix !== undefined && !alias.toLowerCase().endsWith(suffix.toLowerCase())
  return `${alias}${isMissing ? ` ${suffix}` : ''} / ${name}`
}

/**
 * Finds the English name of the species in a Japanese card name. Searches the start of the name first, then
 * its end, then the rest; each time, the longest match wins: ミュウツー contains ミュウ. For a Mega Evolution,
 * returns the whole name, such as "Mega Charizard X ex", so that the Japanese card doesn't match a search for
 * "Mega Charizard X" better than the English one.
 */
export function deriveEnglishAlias(name: string): string | null {
  for (const candidate of candidatesOf(name)) {
    const english = JP_TO_EN_POKEMON.get(candidate)
    if (!english) continue
    const isMega = name.startsWith(`メガ${candidate}`)
    return isMega ? ['Mega', english, ...(name.match(/[XY](?=ex$)|ex$/g) ?? [])].join(' ') : english
  }
  return null
}

function* candidatesOf(name: string) {
  yield name
  yield stripJpDecorations(name)
  for (let length = name.length; length >= 2; length--) yield name.slice(0, length)
  for (let length = name.length - 1; length >= 2; length--) yield name.slice(-length)
  for (let length = name.length - 1; length >= 2; length--) {
    for (let start = 0; start + length <= name.length; start++) yield name.slice(start, start + length)
  }
}

function stripJpDecorations(name: string): string {
  return name
    .replace(/\s+/g, '')
    .replace(/(?:ex|gx|v|vmax|vstar|v-union)$/i, '')
    .replace(/[★☆◇◆]|[(（][^)）]*[)）]/g, '')
}
