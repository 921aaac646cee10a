// Reports refer developers to these files: when code moves, update this list.
export const STARTER_DECKS_FILE = 'src/data/starter-decks/index'
export const DECK_PARSER_FILE = 'src/lib/deck-parser'
export const ONE_PIECE_CARDS_FILE = 'src/lib/one-piece-cards'
export const ONE_PIECE_FUNCTIONS_FILE = 'src/lib/one-piece-cards.functions'
export const DOZAD_CARDS_FILE = 'src/lib/dozad-cards'
export const CARD_OVERRIDES_FILE = 'src/lib/decks/lookup/card-overrides'
export const BUILD_SIDE_FILE = 'src/lib/dozad-test-runner/build-side'
