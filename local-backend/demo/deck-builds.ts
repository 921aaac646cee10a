/** A player's variant of a starter deck. */
export interface DeckBuild {
  /**
   * Must be the id of an entry in STARTER_DECKS, or toRow throws. The leader and format are copied
   * from that starter, so swaps can't change them.
   */
  starter: string
  name: string
  /** The part of the owner's email before the @. */
  owner: string
  /** Replaced cards: the new code by the starter's code. The number of copies stays the same. */
  swaps: Record<string, string>
  /**
   * Saved as it stands. An empty list is allowed, as in the draft at the end.
   */
  tags: string[]
  /**
   * When left out, the key is missing from the JSON and the column becomes null.
   */
  notes?: string
  /**
   * Leaving it out means public. A featured deck is also saved with the source admin_seeded, and a
   * private one gets no publishing time.
   */
  visibility?: 'private' | 'featured'
  /**
   * False when left out. The row keeps its owner's user_id either way.
   */
  isAnonymous?: boolean
}

/**
 * Several builds share this starter, and their swaps overlap on purpose of comparison: three
 * replace OP15-082 with OP10-081, while the others keep it.
 */
const BROOK = 'starter-green-black-brook'
/**
 * One build on this starter swaps in OP99-042, which its notes call not out yet. A code without a
 * card row is saved without a name.
 */
const SABO = 'starter-red-black-sabo'
/**
 * The id says luffy although the builds on it are named after Big Mom. Lookups use the id, so it
 * has to match the starter's, not the deck names.
 */
const BIG_MOM = 'starter-yellow-luffy'

/** Newest first. The Brook decks differ enough for the app to find both core cards and tech choices. */
export const DECK_BUILDS: DeckBuild[] = [
  {
    starter: BROOK,
    name: 'Green/Black Brook Encore',
    owner: 'admin',
    swaps: { 'OP15-082': 'OP10-081' },
    tags: ['combo', 'tournament'],
    notes: 'Fill the trash early, then bring the crew back with Nami.',
    visibility: 'featured',
  },
  {
    starter: SABO,
    name: 'Red/Black Sabo Midrange',
    owner: 'seller',
    swaps: { 'OP12-098': 'OP05-019', 'OP12-095': 'OP01-025' },
    tags: ['midrange'],
    notes: 'Keep any hand with Koala or the HQ.',
  },
  {
    starter: BIG_MOM,
    name: 'Yellow Big Mom Triggers',
    owner: 'buyer',
    swaps: { 'ST07-014': 'OP03-108', 'ST07-012': 'OP03-112' },
    tags: ['control'],
  },
  {
    starter: BROOK,
    name: 'Green/Black Brook Locals Secret',
    owner: 'buyer',
    swaps: { 'OP15-082': 'OP10-081', 'OP15-024': 'OP02-041' },
    tags: ['combo'],
    isAnonymous: true,
  },
  {
    starter: BROOK,
    name: 'Green/Black Brook Removal',
    owner: 'davaodecks',
    swaps: { 'OP15-082': 'OP10-081', 'OP15-088': 'OP08-085', 'OP15-095': 'OP06-038' },
    tags: ['control'],
    notes: 'Built for a room full of aggro.',
  },
  {
    starter: SABO,
    name: 'Red/Black Sabo Aggro',
    owner: 'jp.santos',
    swaps: { 'OP12-094': 'OP05-015', 'OP13-090': 'OP05-006', 'OP12-095': 'OP01-025' },
    tags: ['aggro'],
  },
  {
    starter: BROOK,
    name: 'Green/Black Brook Wall',
    owner: 'ana.reyes',
    swaps: { 'OP15-085': 'OP10-090', 'OP15-024': 'OP02-041' },
    tags: ['control', 'blockers'],
  },
  {
    starter: BIG_MOM,
    name: 'Yellow Big Mom Late Game',
    owner: 'davaodecks',
    swaps: { 'ST07-014': 'OP03-114', 'ST07-012': 'OP03-112', 'ST07-005': 'OP03-107' },
    tags: ['control'],
  },
  {
    starter: BROOK,
    name: 'Green/Black Brook Budget',
    owner: 'jp.santos',
    swaps: { 'OP15-092': 'OP02-036', 'OP15-088': 'OP08-085' },
    tags: ['budget'],
  },
  {
    starter: SABO,
    name: 'Red/Black Sabo Next Set Preview',
    owner: 'davaodecks',
    swaps: { 'OP13-019': 'OP99-042' },
    tags: ['midrange', 'preview'],
    notes: 'Two slots hold a card that is not out yet.',
  },
  { starter: BROOK, name: 'Green/Black Brook Stock', owner: 'seller', swaps: {}, tags: ['combo'] },
  { starter: BIG_MOM, name: 'Yellow Big Mom for Beginners', owner: 'ana.reyes', swaps: {}, tags: ['budget'] },
  {
    starter: SABO,
    name: 'Red/Black Sabo Draft',
    owner: 'buyer',
    swaps: { 'OP12-095': 'OP05-017' },
    tags: [],
    visibility: 'private',
  },
]
