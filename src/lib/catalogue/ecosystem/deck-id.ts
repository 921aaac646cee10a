/**
 * Rejects ids that, once trimmed, are blank or exceed 64 characters.
 */
export const MAX_DECK_ID_LENGTH = 64

export const isPossibleDeckId = (id: string) => id.trim() !== '' && id.trim().length <= MAX_DECK_ID_LENGTH
