import { holdsText, quoteForFilter } from '@/lib/backend/literal-search'
import { padSetCode, type SlugCard } from '@/lib/catalogue/cards/slug-card'

// Listings, auctions, LF posts and sales carry no catalogue id, so a hub finds its card's rows by their texts.

/** Conditions for `.or()`, one call each: a row must meet them all. Without any, nothing is read. */
export type Conditions = string[]

export type CardMatch = {
  /** For whatever has a title, a set name and a card number. */
  rows: Conditions
  /** For `search_text`. It lets more through than `rows` and `unnumbered`, but listings have an index for it. */
  narrowing: Conditions
  /** For auctions and slabs without a card number: their forms ask for none, so only the title can tell. */
  unnumbered: Conditions
  /** For LF posts, which have nothing but a title. */
  titles: Conditions
}

/** What is known of a card. Each list holds the ways in which one fact may be written. */
type KnownCard = {
  numbers?: { texts: string[]; conditions: string[] }
  sets?: { texts: string[]; conditions: string[] }
  /** All of them must stand in the title. */
  words?: string[]
  /** One of them must. */
  someWords?: string[]
  /** Tells the card from every other wherever it stands: "OP01-001", "4/102". */
  mark?: string
  /** The card's name, where only a title is there to be asked. */
  nameWords: string[]
}

const anyOf = (conditions: string[]) => conditions.join(',')
const allOf = (conditions: Conditions) => `and(${conditions.map((one) => `or(${one})`).join(',')})`
const distinct = (texts: string[]) => [...new Set(texts)]
const inTitle = (text: string) => holdsText('title', text)
const inSearchText = (text: string) => holdsText('search_text', text, { inLowerCase: true })
const numberIs = (number: string) => `card_number.eq.${quoteForFilter(number)}`

function toMatch({ numbers, sets, words = [], someWords = [], mark, nameWords }: KnownCard): CardMatch {
  const titleFacts = [...words.map((word) => [word]), someWords]
  const join = (facts: (string[] | undefined)[]) => facts.flatMap((ways) => (ways?.length ? anyOf(ways) : []))
  const narrowing = join([numbers?.texts, sets?.texts, ...titleFacts].map((ways) => ways?.map(inSearchText)))
  return {
    rows: join([numbers?.conditions, sets?.conditions, ...titleFacts.map((ways) => ways.map(inTitle))]),
    narrowing: mark ? narrowing.map((ways) => anyOf([ways, inSearchText(mark)])) : narrowing,
    unnumbered: mark ? [...words.map(inTitle), markInTitle(mark)] : [],
    titles: nameWords.map(inTitle),
  }
}

/** The card's rows, and those without a card number whose title names it, as far as they are `ofKind`. */
export function orUnnumbered({ rows, unnumbered }: CardMatch, ofKind: Conditions = []): Conditions {
  if (unnumbered.length === 0) return rows
  return [anyOf([allOf(rows), allOf(['card_number.is.null', ...ofKind, ...unnumbered])])]
}

export function holdToGame(match: CardMatch, game: string): CardMatch {
  const held = (conditions: Conditions) =>
    conditions.length > 0 ? [...conditions, `game.eq.${quoteForFilter(game)}`] : []
  return { ...match, rows: held(match.rows), unnumbered: held(match.unnumbered), titles: held(match.titles) }
}

/** "4/102" does not stand in "24/102". */
function markInTitle(mark: string): string {
  const afterGap = [' ', '#', '(', '['].map((gap) => inTitle(gap + mark))
  return anyOf([holdsText('title', mark, { atStart: true }), ...afterGap])
}

/** 93 is also written 093, OP09-093, OP09-093_P1 and 93/102. */
function numberInAnyForm(number: string) {
  const texts = distinct([number, number.padStart(3, '0')])
  const conditions = texts.flatMap((form) => [
    numberIs(form),
    holdsText('card_number', `-${form}`, { atEnd: true }),
    holdsText('card_number', `-${form}_`),
    holdsText('card_number', `${form}/`, { atStart: true }),
  ])
  return { texts, conditions }
}

/** Not within another word or number: SV3 is neither sv3pt5 nor SV3.5. `text` holds nothing that patterns know. */
const holdsWhole = (column: string, text: string) =>
  ['$', '[^.a-z0-9]'].map((end) => `${column}.imatch.${quoteForFilter(`\\m${text}${end}`)}`)

const isSetNamed = (name: string) => holdsText('set_name', name, { atStart: true, atEnd: true })

/** Addresses know no capitals: 66a/298, TG05/TG30. */
const exactNumber = (number: string) => ({
  texts: [number],
  conditions: [holdsText('card_number', number, { atStart: true, atEnd: true })],
})

const setNameHolds = (texts: string[]) => ({
  texts,
  conditions: texts.flatMap((text) => holdsWhole('set_name', text)),
})

/** OP09 is also written OP-09 and OP 09. */
function spellSet(setCode: string): string[] {
  return distinct(['', '-', ' '].map((gap) => setCode.replace(/^([A-Z]+)(?=\d)/, `$1${gap}`)))
}

const longestWords = ({ nameTokens }: SlugCard) =>
  nameTokens.toSorted((a, b) => b.length - a.length).slice(0, 3)

/** A card with a printed code. A number that holds the whole code says enough, whatever the set is called. */
function matchPrintedCode(card: SlugCard, code: string): CardMatch {
  const { setCode = '', cardNumber = '' } = card
  // The set of the promos is the one letter P, which nearly every set's name holds.
  const named =
    setCode === 'P' ? { texts: ['\np\n'], conditions: [isSetNamed('P')] } : setNameHolds(spellSet(setCode))
  const match = toMatch({
    numbers: numberInAnyForm(cardNumber),
    sets: {
      texts: [...named.texts, code],
      conditions: [
        ...named.conditions,
        holdsText('card_number', code, { atStart: true }),
        ...holdsWhole('title', code),
      ],
    },
    mark: code,
    nameWords: longestWords(card),
  })
  // A post that names the code is about the card, however it spells the name.
  const byName = match.titles.length > 0 ? [allOf(match.titles)] : []
  return { ...match, titles: [anyOf([markInTitle(code), ...byName])] }
}

/** A Pokémon card as the sell wizard lists it: its set is stored by name, and only the title holds the id. */
function matchPickedPokemon({ cardNumber = '', nameTokens }: SlugCard, id: string): CardMatch {
  const mark = cardNumber.includes('/') ? cardNumber : undefined
  const match = toMatch({
    numbers: { texts: [id], conditions: holdsWhole('title', id) },
    mark,
    // The slug may begin with the set's name, which few posts repeat.
    nameWords: nameTokens.slice(-2),
  })
  // Whoever writes a title by hand leaves the id out.
  return mark ? { ...match, unnumbered: [markInTitle(mark), ...nameTokens.slice(-1).map(inTitle)] } : match
}

function matchWholeCode(card: SlugCard): CardMatch | undefined {
  if (card.code) return matchPrintedCode(card, card.code)
  return card.pokemonId ? matchPickedPokemon(card, card.pokemonId) : undefined
}

/** /card/$game/$slug. Only listings and sales have a `hub_key`. */
export function matchGameSlug(card: SlugCard): CardMatch {
  const { setCode, cardNumber, listedAs } = card
  const nameWords = longestWords(card)
  const isListed =
    listedAs &&
    allOf([
      listedAs.hubKeys.map((key) => `hub_key.eq.${quoteForFilter(key)}`).join(','),
      `game.eq.${quoteForFilter(listedAs.game)}`,
      // A set may number its extras anew: TG05 beside 5.
      ...(nameWords.length > 0 ? [anyOf(nameWords.map(inTitle))] : []),
    ])
  const coded = matchWholeCode(card)
  if (isListed && !coded && !setCode) {
    return toMatch({ numbers: { texts: [], conditions: [isListed] }, nameWords })
  }
  const match =
    coded ??
    toMatch({
      numbers: cardNumber ? numberInAnyForm(cardNumber) : undefined,
      sets: setCode ? setNameHolds(distinct([setCode, padSetCode(setCode)].flatMap(spellSet))) : undefined,
      words: cardNumber ? [] : nameWords,
      // Every set has a card of that number.
      someWords: cardNumber && !setCode ? nameWords : [],
      nameWords,
    })
  if (!isListed) return match
  const orListed = (conditions: Conditions) => conditions.map((ways) => anyOf([ways, isListed]))
  return { ...match, rows: orListed(match.rows), narrowing: orListed(match.narrowing) }
}

/** /card/$slug */
export function matchMarketSlug(card: SlugCard): CardMatch {
  const { cardNumber } = card
  const nameWords = longestWords(card)
  return (
    matchWholeCode(card) ??
    toMatch({
      numbers: cardNumber ? exactNumber(cardNumber) : undefined,
      sets: readSet(card, nameWords),
      words: cardNumber ? [] : nameWords,
      mark: cardNumber?.includes('/') ? cardNumber : undefined,
      nameWords,
    })
  )
}

function readSet({ key, setCode, cardNumber }: SlugCard, nameWords: string[]): KnownCard['sets'] {
  if (key) return { texts: [key.setName], conditions: [isSetNamed(key.setName)] }
  if (setCode) return setNameHolds([setCode])
  if (!cardNumber || cardNumber.includes('/') || nameWords.length === 0) return undefined
  // Every set has a card 45. "prophecy-45" is the key of the one in Prophecy, "pikachu-25" names the card.
  return { texts: nameWords, conditions: nameWords.flatMap((word) => [inTitle(word), isSetNamed(word)]) }
}

type CatalogueCard = {
  words: string[]
  number: string | null
  printedTotal: number | null
  /** The names under which listings may have it. */
  sets: string[]
}

/**
 * /pokemon/card/$cardId. The catalogue's 4 is the seller's 4/102, whatever the set is called there; any other spelling
 * of the number is that of a card in every set.
 */
export function matchPokemonCard({ words, number, printedTotal, sets }: CatalogueCard): CardMatch {
  if (words.length === 0 || !number) return toMatch({ words, nameWords: words })
  const total = String(printedTotal ?? '')
  const printed = total ? distinct([total, total.padStart(3, '0')]).map((size) => `${number}/${size}`) : []
  const inItsSet = allOf([
    anyOf([numberIs(number), holdsText('card_number', `${number}/`, { atStart: true })]),
    anyOf(sets.map(isSetNamed)),
  ])
  return toMatch({
    numbers: { texts: [number], conditions: [...printed.map(numberIs), inItsSet] },
    words,
    mark: printed[0],
    // A lone letter stands in every title.
    nameWords: words.join('').length > 1 ? words : [],
  })
}

/** The sales of one number in one set. */
export const matchSetAndNumber = (setName: string, cardNumber: string): Conditions => [
  numberIs(cardNumber),
  isSetNamed(setName),
]
