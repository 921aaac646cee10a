import { ownValue } from '@/lib/base/own-keys'

export type ArchetypeInput = {
  leaderCode?: string | null
  /** May begin with colours: "Red Green Shanks". */
  leaderName?: string | null
  /** The colours as saved with a card: "Red/Green" or "RG". */
  colorString?: string | null
  /** Another name, such as the deck's. It is searched for colours and hero if `leaderName` lacks them. */
  fallbackName?: string | null
}

export type ArchetypeInfo = {
  /** Only for grouping: it is never saved, and never part of a URL. */
  key: string
  label: string
  leaderCode: string | null
  /** One letter for each colour: "RG". */
  colors: string
  colorLabel: string
  hero: string
}

const CODE_TO_COLOR_WORD = { R: 'Red', G: 'Green', U: 'Blue', P: 'Purple', B: 'Black', Y: 'Yellow' }
const COLOR_WORD_TO_CODE = new Map(
  Object.entries(CODE_TO_COLOR_WORD).map(([letter, word]) => [word.toUpperCase(), letter]),
)
const SHORT_COLOR_TOKENS = new Set(Object.keys(CODE_TO_COLOR_WORD))

/** Short labels of archetypes by leader code. They don't apply if the leader's name is another hero's. */
const LEADER_CODE_ALIASES = {
  'ST13-003': 'BY Luffy',
  'OP01-001': 'R Luffy',
  'OP01-002': 'G Zoro',
  'OP02-001': 'U Crocodile',
  'OP03-001': 'B Kaido',
  'OP04-001': 'P Kid',
  'OP05-001': 'RG Shanks',
  'OP06-001': 'GY Yamato',
  'OP07-001': 'PB Lucci',
  'OP08-001': 'BY Bonney',
  'OP09-001': 'RB Blackbeard',
  'OP10-001': 'PY Loki',
  'EB01-001': 'U Robin',
  'ST01-001': 'R Luffy',
  'ST13-002': 'UY Ace',
}

/**
 * Returns a deck's archetype. Decks with the same leader code get the same `key`, however they spell the
 * leader's name.
 */
export function canonicalArchetype(
  leaderCodeOrInput?: ArchetypeInput | string | null,
  leaderName?: string | null,
): ArchetypeInfo {
  const input: ArchetypeInput =
    typeof leaderCodeOrInput === 'object' && leaderCodeOrInput !== null
      ? leaderCodeOrInput
      : { leaderCode: leaderCodeOrInput, leaderName }
  const code = (input.leaderCode ?? '').trim().toUpperCase()

  let colors = normalizeColorString(input.colorString ?? '')
  let hero = ''
  for (const name of [input.leaderName, input.fallbackName]) {
    const found = splitColorsAndHero(name ?? '')
    colors ||= found.colors
    hero ||= found.hero
  }

  const alias = findAlias(code, input.leaderName ?? '')
  if (alias && !colors) {
    const found = splitColorsAndHero(alias)
    colors = found.colors
    hero ||= found.hero
  }

  const colorLabel = colorLabelFromCode(colors)
  const ownLabel = hero ? `${colors} ${hero}`.trim() : colorLabel || code || 'Unknown'
  return {
    key: code || keyOfName(colors, hero),
    label: alias ?? ownLabel,
    leaderCode: code || null,
    colors,
    colorLabel,
    hero,
  }
}

function findAlias(code: string, leaderName: string): string | undefined {
  const alias = ownValue(LEADER_CODE_ALIASES, code)
  const heroOf = (name: string) => splitColorsAndHero(name).hero.toLowerCase()
  const hero = heroOf(leaderName)
  return alias && (!hero || hero.includes(heroOf(alias))) ? alias : undefined
}

function keyOfName(colors: string, hero: string): string {
  if (!hero) return 'UNKNOWN'
  return ['NAME', colors, hero.toUpperCase().replace(/\s+/g, '_')].filter(Boolean).join(':')
}

function normalizeColorString(text: string): string {
  const tokens = text.toUpperCase().split(/[\s/_+&,-]+/)
  return joinOnce(tokens.map((token) => COLOR_WORD_TO_CODE.get(token) ?? (isLetterRun(token) ? token : '')))
}

/** Splits a name into colours and hero. Unlike in a colour string, a hyphen doesn't separate words. */
function splitColorsAndHero(name: string): { colors: string; hero: string } {
  const tokens = name.split(/[\s/_+&,]+/).filter(Boolean)
  const leading: string[] = []
  for (const token of tokens.map((word) => word.toUpperCase())) {
    const isShortForm = leading.length === 0 && token.length <= 3 && isLetterRun(token)
    const letters = isShortForm ? token : COLOR_WORD_TO_CODE.get(token)
    if (!letters) break
    leading.push(letters)
  }
  return { colors: joinOnce(leading), hero: titleCase(tokens.slice(leading.length)) }
}

const isLetterRun = (token: string) => [...token].every((letter) => SHORT_COLOR_TOKENS.has(letter))

const joinOnce = (letterRuns: string[]) => [...new Set(letterRuns.join(''))].join('')

function titleCase(words: string[]): string {
  return words.map((word) => word.toLowerCase().replace(/^./u, (first) => first.toUpperCase())).join(' ')
}

function colorLabelFromCode(colors: string): string {
  return [...colors].flatMap((letter) => ownValue(CODE_TO_COLOR_WORD, letter) ?? []).join(' / ')
}
