/** Terms that collectors type, and what listings call the same things. All in lower case. */

/** Whole phrases, matched anywhere in a search. */
export const NICKNAMES: readonly (readonly [phrase: string, ...forms: string[]])[] = [
  ['moonbreon', 'umbreon vmax', 'umbreon alt art', 'alternate art umbreon'],
  ['rainbow charizard', 'charizard secret rare', 'charizard rainbow rare'],
  ['gold star'],
  ['ace spec', 'ace spec rare'],
  ['shiny vault'],
  ['manga shanks', 'shanks manga rare', 'manga rare shanks'],
  ['manga luffy', 'luffy manga rare', 'manga rare luffy'],
  ['parallel leader', 'leader parallel', 'leader alternate art'],
]

/** Single words for rarities, products and graders. */
export const SHORTHAND: ReadonlyMap<string, readonly string[]> = new Map([
  ['sar', ['special illustration rare']],
  ['sir', ['special illustration rare']],
  ['ar', ['illustration rare']],
  ['ir', ['illustration rare']],
  ['ur', ['ultra rare']],
  ['hr', ['hyper rare', 'mega hyper rare']],
  ['mar', ['mega attack rare']],
  ['dr', ['double rare']],
  ['rh', ['reverse holo']],
  ['fa', ['full art']],
  ['aa', ['alt art', 'alternate art']],
  ['sec', ['secret rare']],
  ['sp', ['special card']],
  ['tr', ['treasure rare']],
  ['manga', ['manga rare']],
  ['sr', ['secret rare', 'super rare']],
  ['uc', ['uncommon']],
  ['etb', ['elite trainer box']],
  ['bgs', ['beckett']],
  ['ace', ['ace grading']],
])

/** Words that searches ignore, since they say nothing about the item. */
export const STOPWORDS: ReadonlySet<string> = new Set(
  'lf wts wtt wtb the a an and or of card cards tcg for sale ph'.split(' '),
)
