/*
 * Answers questions about cards, Leaders and decks from the public decks. Most functions load
 * those decks on every call and hand them to a builder together with `loadCardsByCodes`. The
 * loader is passed as a function, so each builder can request the cards it needs once it knows
 * their codes.
 */
import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { buildCardEcosystem, buildListingIntelligence } from '@/lib/catalogue/ecosystem/card-play'
import { buildDeckDetail } from '@/lib/catalogue/ecosystem/deck-detail'
import { MAX_DECK_ID_LENGTH } from '@/lib/catalogue/ecosystem/deck-id'
import { loadCardFamily, loadCardsByCodes, loadPublicDecks } from '@/lib/catalogue/ecosystem/ecosystem.server'
import { buildLeaderStats } from '@/lib/catalogue/ecosystem/leader-stats'
import { buildMetaSnapshot } from '@/lib/catalogue/ecosystem/meta-snapshot'

/**
 * Trimming comes first, so a code of nothing but spaces fails the minimum length, and the builders
 * receive the code without outer spaces.
 */
const cardEcoInput = z.object({ code: z.string().trim().min(1).max(40) })
const deckIdInput = z.object({ id: z.string().trim().min(1).max(MAX_DECK_ID_LENGTH) })

export const getEcoMetaSnapshot = createServerFn({ method: 'GET' }).handler(async () =>
  buildMetaSnapshot(await loadPublicDecks(), loadCardsByCodes),
)

export const getListingIntelligence = createServerFn({ method: 'GET' })
  .validator(cardEcoInput)
  .handler(async ({ data }) => buildListingIntelligence(await loadPublicDecks(), data.code, loadCardsByCodes))

export const getEcoForCard = createServerFn({ method: 'GET' })
  .validator(cardEcoInput)
  .handler(async ({ data }) => buildCardEcosystem(await loadPublicDecks(), data.code, loadCardsByCodes))

export const getEcoForDeck = createServerFn({ method: 'GET' })
  .validator(deckIdInput)
  .handler(async ({ data }) => buildDeckDetail(await loadPublicDecks(), data.id, loadCardsByCodes))

export const getArchetypeForLeader = createServerFn({ method: 'GET' })
  .validator(cardEcoInput)
  .handler(async ({ data }) => buildLeaderStats(await loadPublicDecks(), data.code, loadCardsByCodes))

/**
 * The one function here that needs no decks: the card family is loaded directly by code.
 */
export const getCardFamily = createServerFn({ method: 'GET' })
  .validator(cardEcoInput)
  .handler(({ data }) => loadCardFamily(data.code))
