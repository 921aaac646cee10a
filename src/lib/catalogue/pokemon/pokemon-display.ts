type NamedCard = {
  name: string | null
  /** Only "jp" counts as Japanese. */
  language: string | null
  /** English names of a Japanese card; the import of the catalogue finds them. */
  search_aliases: readonly string[] | null
}

export function resolveEnglishAlias({ language, search_aliases }: NamedCard): string | null {
  return (language === 'jp' && search_aliases?.find(Boolean)) || null
}

/** The name for people here: a Japanese card leads with its English name. */
export function formatPokemonDisplayName(card: NamedCard): string {
  const name = card.name ?? ''
  const alias = resolveEnglishAlias(card)
  if (!alias) return name
  const suffix = /(?:ex|EX|GX|V-UNION|VMAX|VSTAR|V)$/.exec(name)?.[0]
  const isMissing = suffix !== undefined && !alias.toLowerCase().endsWith(suffix.toLowerCase())
  return `${alias}${isMissing ? ` ${suffix}` : ''} / ${name}`
}
