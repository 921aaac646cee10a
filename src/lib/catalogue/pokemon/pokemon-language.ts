/** Returns Scrydex's code for a language, or null for all languages. */
export function normalizeLangForQuery(language: unknown): string | null {
  const text = String(language || '')
    .trim()
    .toLowerCase()
  if (['', 'all', 'any'].includes(text)) return null
  if (['en', 'eng', 'english'].includes(text)) return 'EN'
  return ['ja', 'jp', 'jpn', 'japanese'].includes(text) ? 'JA' : text.toUpperCase()
}

export function displayLang(language: unknown): 'EN' | 'JP' | null {
  const code = normalizeLangForQuery(language)
  return code === 'EN' ? 'EN' : code === 'JA' ? 'JP' : null
}
