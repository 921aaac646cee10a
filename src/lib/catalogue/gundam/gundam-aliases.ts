/** English names of cards that the shop lists in Japanese. */
const GUNDAM_JP_TO_EN: ReadonlyMap<string, string> = new Map([
  ['ガンダムNT-1', 'Gundam NT-1'],
  ['ジ・O', 'The O'],
  ['メッサーラ', 'Messala'],
])

/** The Japanese names that an English text may mean; either may be a part of the other. */
export function gundamJapaneseFromEnglishQuery(query: string): string[] {
  const text = query.trim().toLowerCase()
  if (!text) return []
  return [...GUNDAM_JP_TO_EN]
    .filter(([, english]) => english.toLowerCase().includes(text) || text.includes(english.toLowerCase()))
    .map(([japanese]) => japanese)
}
