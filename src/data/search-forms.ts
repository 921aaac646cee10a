/**
 * Terms that collectors type, and what listings call the same things. All in lower case. A form that starts
 * with a space only matches where a word starts.
 */

/** Whole phrases, matched anywhere in a search. */
export const NICKNAMES: readonly (readonly [phrase: string, ...forms: string[]])[] = [
  ['moonbreon', 'umbreon vmax', 'umbreon alt art', 'alternate art umbreon'],
  ['gear 5', 'gear5', 'gear fi', 'op05 119'],
  ['gear5', 'gear 5', 'gear fi', 'op05 119'],
  ['gold star'],
  ['single strike'],
  ['lightly played', ' lp '],
  ['ace spec', 'ace spec rare'],
  ['shiny vault'],
  // Catalogues call this print of a One Piece card a parallel. "alternat" also finds "alternative art".
  ['alt art', 'altart', ' alt ', 'alternat', 'parallel'],
  ['alternate art', ' alt ', 'alternat', 'parallel'],
  ['manga rare', 'manga'],
  ['secret rare', 'secret', ' sec '],
  ['elite trainer boxes', 'elite trainer', ' etb'],
  ['elite trainer box', 'elite trainer', ' etb'],
]

/** Single words for rarities, products, graders, conditions and people. */
export const SHORTHAND: ReadonlyMap<string, readonly string[]> = new Map([
  ['sar', ['special illustration rare', 'special art rare']],
  ['sir', ['special illustration rare', 'special art rare']],
  ['ar', ['illustration rare', 'art rare']],
  ['ir', ['illustration rare', 'art rare']],
  ['ur', ['ultra rare']],
  ['hr', ['hyper rare', 'mega hyper rare']],
  ['mar', ['mega attack rare']],
  ['dr', ['double rare']],
  ['rh', ['reverse holo']],
  ['fa', ['full art']],
  ['aa', ['alt art', 'alternate art', 'parallel']],
  ['alt', ['parallel']],
  ['sec', ['secret rare']],
  ['sp', ['special card']],
  ['tr', ['treasure rare']],
  ['manga', ['manga rare']],
  ['leader', [' l ']],
  // Only where a text starts: descriptions have prices such as "P 500".
  ['promo', [' | p ']],
  ['sr', ['secret rare', 'super rare']],
  ['uc', ['uncommon']],
  ['etb', ['elite trainer box']],
  ['etbs', ['etb', 'elite trainer box']],
  ['bb', ['booster box']],
  ['boxes', ['box']],
  ['packs', ['pack']],
  ['decks', ['deck']],
  ['upc', ['ultra premium']],
  // Only where a word starts: "Giratina" contains it, too.
  ['tin', []],
  ['sv151', ['151']],
  ['pre', ['prismatic evolutions']],
  ['bgs', ['beckett']],
  ['beckett', ['bgs']],
  ['ace', ['ace grading']],
  ['law', ['trafalgar']],
  ['graded', ['slab']],
  ['single', [' raw ']],
  ['singles', [' raw ']],
  ['nm', ['near mint']],
  ['lp', ['lightly played']],
])

/** Words that searches ignore, since they say nothing about the item. */
export const STOPWORDS: ReadonlySet<string> = new Set(
  'lf wts wtt wtb the a an and or of card cards tcg for sale ph looking pls please price'.split(' '),
)
