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

const exactNumbers = (...texts: string[]) => ({ texts, conditions: texts.map(numberIs) })

const setNameHolds = (texts: string[]) => ({
  texts,
  conditions: texts.map((text) => holdsText('set_name', text)),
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
    setCode === 'P'
      ? { texts: ['\np\n'], conditions: [holdsText('set_name', 'P', { atStart: true, atEnd: true })] }
      : setNameHolds(spellSet(setCode))
  const match = toMatch({
    numbers: numberInAnyForm(cardNumber),
    sets: {
      texts: [...named.texts, code],
      conditions: [...named.conditions, holdsText('card_number', code, { atStart: true })],
    },
    mark: code,
    nameWords: longestWords(card),
  })
  // A post that names the code is about the card, however it spells the name.
  const byName = match.titles.length > 0 ? [allOf(match.titles)] : []
  return { ...match, titles: [anyOf([markInTitle(code), ...byName])] }
}

/** A Pokémon card as the sell wizard lists it: its set is stored by name, and only the title holds the id. */
function matchPickedPokemon(card: SlugCard, id: string): CardMatch {
  const { cardNumber = '', nameTokens } = card
  // The slug may begin with the set's name, which few posts repeat.
  const nameWords = nameTokens.slice(-2)
  const match = toMatch({ numbers: exactNumbers(cardNumber), words: [id], mark: cardNumber, nameWords })
  // Whoever writes a title by hand leaves the id out.
  return { ...match, unnumbered: [markInTitle(cardNumber), ...nameTokens.slice(-1).map(inTitle)] }
}

function matchWholeCode(card: SlugCard): CardMatch | undefined {
  if (card.code) return matchPrintedCode(card, card.code)
  return card.pokemonId ? matchPickedPokemon(card, card.pokemonId) : undefined
}

/** /card/$game/$slug */
export function matchGameSlug(card: SlugCard): CardMatch {
  const { setCode, cardNumber } = card
  const nameWords = longestWords(card)
  return (
    matchWholeCode(card) ??
    toMatch({
      numbers: cardNumber ? numberInAnyForm(cardNumber) : undefined,
      sets: setCode ? setNameHolds(distinct([setCode, padSetCode(setCode)].flatMap(spellSet))) : undefined,
      words: cardNumber ? [] : nameWords,
      // Every set has a card of that number.
      someWords: cardNumber && !setCode ? nameWords : [],
      nameWords,
    })
  )
}

/** /card/$slug */
export function matchMarketSlug(card: SlugCard): CardMatch {
  const { cardNumber } = card
  const set = card.key?.setName ?? card.setCode
  const nameWords = longestWords(card)
  return (
    matchWholeCode(card) ??
    toMatch({
      numbers: cardNumber ? exactNumbers(cardNumber) : undefined,
      sets: set ? setNameHolds([set]) : undefined,
      words: cardNumber ? [] : nameWords,
      mark: cardNumber?.includes('/') ? cardNumber : undefined,
      nameWords,
    })
  )
}

type CatalogueCard = { words: string[]; number: string | null; printedTotal: number | null }

/** /pokemon/card/$cardId. The catalogue's 4 is the seller's 4/102; 4/130 is a card of another set. */
export function matchPokemonCard({ words, number, printedTotal }: CatalogueCard): CardMatch {
  if (words.length === 0 || !number) return toMatch({ words, nameWords: words })
  const total = String(printedTotal ?? '')
  const printed = total ? distinct([total, total.padStart(3, '0')]).map((size) => `${number}/${size}`) : []
  const withTotal = total
    ? printed.map(numberIs)
    : [holdsText('card_number', `${number}/`, { atStart: true })]
  return toMatch({
    numbers: { texts: [number], conditions: [numberIs(number), ...withTotal] },
    words,
    mark: printed[0],
    nameWords: words,
  })
}

/** The sales of one number in one set. */
export const matchSetAndNumber = (setName: string, cardNumber: string): Conditions => [
  numberIs(cardNumber),
  holdsText('set_name', setName),
]
