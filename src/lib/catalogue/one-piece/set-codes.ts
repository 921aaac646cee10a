// Yuyu-tei, our catalogue and visitors each spell a Japanese set differently: OP13, OP-13, op 13.

type RawCode = string | null | undefined

const OP_TITLES = new Map([
  ['OP-01', 'Romance Dawn'],
  ['OP-02', 'Paramount War'],
  ['OP-03', 'Pillars of Strength'],
  ['OP-04', 'Kingdoms of Intrigue'],
  ['OP-05', 'Awakening of the New Era'],
  ['OP-06', 'Wings of the Captain'],
  ['OP-07', '500 Years in the Future'],
  ['OP-08', 'Two Legends'],
  ['OP-09', 'Emperors in the New World'],
  ['OP-10', 'Royal Blood'],
  ['OP-11', 'A Fist of Divine Speed'],
  ['OP-12', 'Legacy of the Master'],
  ['OP-13', 'Carrying on His Will'],
])

/** Sets that the hub shows even before any of their data is saved. */
export const KNOWN_OP_MAIN_SETS = Array.from({ length: 16 }, (_, index) => normalizeSetCode(`OP${index + 1}`))

const PROMO = { start: /^(P-|PROMO)/, label: 'Promo' }

/** Kinds of sets, in the order of the set list. */
const GROUPS = [
  { start: /^OP-/, label: 'Main Booster' },
  { start: /^EB-/, label: 'Extra Booster' },
  { start: /^PRB-/, label: 'Premium Booster' },
  { start: /^ST-/, label: 'Starter Deck' },
  PROMO,
  { start: /^/, label: 'Other' },
]

export function normalizeSetCode(raw: RawCode): string {
  const code = (raw ?? '').toUpperCase().replace(/\s/g, '')
  const [, promo] = /^P-?0*(\d{1,4})$/.exec(code) ?? []
  if (promo) return `P-${promo.padStart(3, '0')}`
  const [, letters, digits] = /^([A-Z]{2,4})-?(\d{1,3})$/.exec(code) ?? []
  return digits ? `${letters}-${digits.padStart(2, '0')}` : code
}

/** Returns the English name of a main set: "Romance Dawn" for "op01". */
export const findSetTitle = (raw: RawCode) => OP_TITLES.get(normalizeSetCode(raw))

/** Returns the set at the start of a typed card code: OP13 for "op13118", OP01 for "op1-001". */
export const readSetPrefix = (text: string) =>
  /^[A-Z]{1,4}\d{1,2}/.exec(text.toUpperCase())?.[0].replace(/(?<=\D)\d$/, '0$&')

const setGroup = (raw: RawCode) => GROUPS.find(({ start }) => start.test(normalizeSetCode(raw)))!
const setOrderNum = (raw: RawCode) => Number(/\d{1,4}$/.exec(normalizeSetCode(raw))?.[0] ?? 9999)

export const setCategoryLabel = (raw: RawCode) => setGroup(raw).label

export function compareSets(a: RawCode, b: RawCode): number {
  return GROUPS.indexOf(setGroup(a)) - GROUPS.indexOf(setGroup(b)) || setOrderNum(a) - setOrderNum(b)
}

const compact = (text: string) => text.replace(/[\s-]/g, '')

export function setDisplay(
  rawCode: RawCode,
  rawName: string | null,
): { title: string; subtitle: string | null } {
  const code = normalizeSetCode(rawCode)
  const title = setGroup(code) === PROMO ? 'Promo Cards' : (findSetTitle(code) ?? rawName?.trim())
  const saysMore = title && compact(title.toUpperCase()) !== compact(code)
  return saysMore ? { title, subtitle: code } : { title: code, subtitle: null }
}

export function setMatchesQuery(rawCode: RawCode, rawName: string | null, query: string): boolean {
  const text = query.trim().toLowerCase()
  const code = normalizeSetCode(rawCode)
  const names = [
    code,
    // Many people write OP5 for OP-05.
    code.replace('0', ''),
    setDisplay(rawCode, rawName).title,
    rawName,
    setCategoryLabel(rawCode),
  ]
  const haystack = names.join('|').toLowerCase()
  return haystack.includes(text) || haystack.replaceAll('-', '').includes(compact(text))
}

type ListedSet = { set_code: string; set_name: string | null }

/** Merges the saved sets with the known main ones. Each appears once, under its saved code if it has one. */
export function listJapaneseSets(stored: readonly ListedSet[]): ListedSet[] {
  const sets = new Map(stored.map((set) => [normalizeSetCode(set.set_code), set]))
  for (const code of KNOWN_OP_MAIN_SETS) {
    if (!sets.has(code)) sets.set(code, { set_code: code, set_name: null })
  }
  return [...sets.values()].sort((a, b) => compareSets(a.set_code, b.set_code))
}
