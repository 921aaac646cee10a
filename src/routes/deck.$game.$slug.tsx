/*
 * Renders `DeckPage` for the deck named by the game and slug segments, with head tags from
 * `deckHead`.
 */
import { createFileRoute } from '@tanstack/react-router'
import { DeckPage } from '@/components/catalogue/ecosystem/deck/DeckPage'
import { deckHead } from '@/lib/catalogue/cards/card-heads'

export const Route = createFileRoute('/deck/$game/$slug')({ head: deckHead, component: DeckPage })
