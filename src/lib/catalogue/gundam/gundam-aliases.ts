/** English names of cards that Yuyu-tei lists in Japanese. */
const GUNDAM_JP_TO_EN: ReadonlyMap<string, string> = new Map([
  ['ガンダムNT-1', 'Gundam NT-1'],
  ['ジ・O', 'The O'],
  ['メッサーラ', 'Messala'],
  ['ガンダム・エアリアル', 'Gundam Aerial'],
])

/** Returns the Japanese names of cards whose English name contains the text, or occurs in it. */
export function gundamJapaneseFromEnglishQuery(query: string): string[] {
  const text = query.trim().toLowerCase()
  if (!text) return []
  return [...GUNDAM_JP_TO_EN]
    .filter(([, english]) => english.toLowerCase().includes(text) || text.includes(english.toLowerCase()))
    .map(([japanese]) => japanese)
}

const PARALLEL_MARKER_RE = /[(（]\s*(?:パラレル|parallel)\s*[)）]/gi

export const stripParallelMarker = (name: string) => name.replace(PARALLEL_MARKER_RE, '').trim()

export function gundamEnglishAlias(jpName: string | null | undefined): string | null {
  return GUNDAM_JP_TO_EN.get(stripParallelMarker(jpName ?? '')) ?? null
}

/** Counts the tiles that show an English name, and lists up to 25 names that lack one. */
export function summarizeGundamAliasCoverage(rows: readonly { card_name_jp: string | null }[]) {
  const names = rows.flatMap(({ card_name_jp }) => (card_name_jp ? [stripParallelMarker(card_name_jp)] : []))
  const rowsWithAlias = names.filter(gundamEnglishAlias).length
  const distinct = [...new Set(names)]
  const missing = distinct.filter((name) => !gundamEnglishAlias(name))
  return {
    totalRows: rows.length,
    rowsWithJpName: names.length,
    rowsWithAlias,
    rowsWithoutAlias: names.length - rowsWithAlias,
    coveragePct: names.length === 0 ? 0 : Math.round((rowsWithAlias / names.length) * 1000) / 10,
    distinctJpNames: distinct.length,
    distinctJpWithAlias: distinct.length - missing.length,
    sampleMissing: missing.slice(0, 25),
  }
}
