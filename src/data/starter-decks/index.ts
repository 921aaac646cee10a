export type StarterDeck = {
  id: string
  deck_name: string
  leader_code: string
  leader_name: string
  format: 'OP' | 'ST'
  tags: string[]
  /** Deck-list text: the Leader, then 50 main-deck cards. */
  list: string
}

export type PhaseKey = 'refresh' | 'draw' | 'don' | 'main' | 'end'

export type PhaseDef = { key: PhaseKey; label: string }

export const MAX_DON = 10
export const MAX_CHARACTERS = 5
export const MAX_STAGE = 1

/** The phases of a turn, in order. */
export const PHASES: PhaseDef[] = [
  { key: 'refresh', label: 'Refresh' },
  { key: 'draw', label: 'Draw' },
  { key: 'don', label: 'DON!!' },
  { key: 'main', label: 'Main' },
  { key: 'end', label: 'End' },
]

/**
 * The decks that come with the simulator. Each card must be written out on a line of its own: the audit of
 * card identities points staff to that line of this file.
 */
export const STARTER_DECKS: StarterDeck[] = [
  {
    id: 'starter-green-black-brook',
    deck_name: 'Green/Black Brook',
    leader_code: 'OP15-022',
    leader_name: 'Brook',
    format: 'OP',
    tags: ['starter', 'combo', 'deck-out'],
    list: `
1 OP15-022 Brook
4 EB02-017 Nami
4 OP15-035 Laboon
4 OP15-081 Sanji
4 OP15-085 Tony Tony.Chopper
2 OP15-094 Roronoa Zoro
2 OP15-024 Usopp
4 OP15-082 Charlotte Lola
4 OP15-087 Nico Robin
4 OP15-088 Pirates Docking Six
4 OP15-089 Franky
4 OP15-032 Brook
4 OP15-092 Monkey.D.Luffy
4 OP15-086 Nami
2 OP15-095 Gum-Gum Storm
`.trim(),
  },
  {
    id: 'starter-blue-purple-luffy',
    deck_name: 'Blue/Purple Monkey.D.Luffy',
    leader_code: 'OP11-040',
    leader_name: 'Monkey.D.Luffy',
    format: 'OP',
    tags: ['starter', 'midrange', 'big-mom'],
    list: `
1 OP11-040 Monkey.D.Luffy
4 OP09-069 Marshall.D.Teach
4 OP11-049 Charlotte Katakuri
4 OP05-061 Charlotte Linlin
4 OP05-067 Charlotte Perospero
4 EB01-061 Charlotte Cracker
4 OP11-053 Charlotte Pudding
4 OP11-054 Charlotte Linlin
2 OP11-051 Charlotte Katakuri
4 OP11-118 Heavenly Fire
4 OP06-119 Rampage
4 OP09-119 Black Hole
4 OP09-078 Marshall.D.Teach
4 OP11-080 Marshall.D.Teach
`.trim(),
  },
  {
    id: 'starter-yellow-luffy',
    deck_name: 'Yellow Big Mom (Charlotte Linlin)',
    leader_code: 'ST07-001',
    leader_name: 'Charlotte Linlin',
    format: 'ST',
    tags: ['starter', 'control', 'big-mom'],
    list: `
1 ST07-001 Charlotte Linlin
4 ST07-002 Charlotte Anana
2 ST07-003 Charlotte Katakuri
4 ST07-004 Charlotte Snack
2 ST07-005 Charlotte Daifuku
4 ST07-006 Charlotte Flampe
2 ST07-007 Charlotte Brulee
4 ST07-008 Charlotte Pudding
2 ST07-009 Charlotte Mont-d'or
2 ST07-010 Charlotte Linlin
4 ST07-011 Zeus
4 ST07-012 Baron Tamago
4 ST07-013 Prometheus
4 ST07-014 Pekoms
4 ST07-015 Soul Pocus
2 ST07-016 Power Mochi
2 ST07-017 Queen Mama Chanter
`.trim(),
  },
  {
    id: 'starter-red-black-sabo',
    deck_name: 'Red/Black Sabo',
    leader_code: 'OP13-004',
    leader_name: 'Sabo',
    format: 'OP',
    tags: ['starter', 'revolutionary'],
    list: `
1 OP13-004 Sabo
4 OP12-086 Koala
4 OP13-007 Sabo
4 OP12-095 Hack
4 OP13-081 Koala
4 OP13-017 Monkey.D.Dragon
4 OP13-090 Inazuma
4 OP13-120 Sabo
4 PRB02-014 Sabo
2 OP07-015 Monkey.D.Dragon
4 OP12-094 Monkey.D.Dragon
4 OP12-097 Belo Betty
2 OP12-098 Morley
2 OP13-019 Karasu
4 OP05-021 Revolutionary Army HQ
`.trim(),
  },
]
