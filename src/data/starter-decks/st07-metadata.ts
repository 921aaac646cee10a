type Row = [
  name: string,
  type: 'Leader' | 'Character' | 'Event' | 'Stage',
  cost: number | null,
  power: number | null,
  counter: number | null,
  traits: string[],
  effect?: string,
]

const CREW = ['Big Mom Pirates']
const EMPEROR = ['Four Emperors', 'Big Mom Pirates']
const HOMIES = ['Homies']

/** One row per card, in the order of the card numbers. */
const ROWS: Row[] = [
  [
    'Charlotte Linlin',
    'Leader',
    null,
    5000,
    null,
    EMPEROR,
    '[Activate: Main] [Once Per Turn] You may trash 1 card from the top of your Life cards: Set up to 1 of your {Big Mom Pirates} type Characters as active.',
  ],
  ['Charlotte Anana', 'Character', 1, 1000, 1000, CREW],
  [
    'Charlotte Katakuri',
    'Character',
    8,
    9000,
    null,
    CREW,
    '[On Play] Look at 5 cards from the top of your deck; reveal up to 1 {Big Mom Pirates} type card other than [Charlotte Katakuri] and add it to your hand. Then, place the rest at the bottom of your deck in any order.',
  ],
  ['Charlotte Snack', 'Character', 4, 5000, 1000, CREW],
  ['Charlotte Daifuku', 'Character', 5, 6000, null, CREW],
  ['Charlotte Flampe', 'Character', 1, 0, 2000, CREW],
  ['Charlotte Brulee', 'Character', 2, 3000, 1000, CREW],
  ['Charlotte Pudding', 'Character', 3, 4000, 1000, CREW],
  ["Charlotte Mont-d'or", 'Character', 3, 4000, 1000, CREW],
  ['Charlotte Linlin', 'Character', 9, 10000, null, EMPEROR],
  ['Zeus', 'Character', 2, 3000, 1000, HOMIES],
  ['Baron Tamago', 'Character', 3, 4000, 1000, CREW],
  ['Prometheus', 'Character', 2, 3000, 1000, HOMIES],
  ['Pekoms', 'Character', 2, 3000, 1000, CREW],
  [
    'Soul Pocus',
    'Event',
    1,
    null,
    null,
    EMPEROR,
    '[Main] Trash 1 card from the top of your Life cards. Then, draw 2 cards.',
  ],
  [
    'Power Mochi',
    'Event',
    2,
    null,
    null,
    CREW,
    "[Main] Up to 1 of your Leader or Character cards gains +2000 power until the end of your opponent's next turn.",
  ],
  ['Queen Mama Chanter', 'Stage', 1, null, null, CREW],
]

/** The game data of starter set ST07, whose cards the public card API can't find by code. */
export const ST07_METADATA = ROWS.map(([name, type, cost, power, counter, traits, effect = null], place) => {
  const code = `ST07-${String(place + 1).padStart(3, '0')}`
  return { code, name, type, color: 'Yellow', cost, power, counter, traits, effect }
})
