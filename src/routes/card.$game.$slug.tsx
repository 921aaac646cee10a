/*
 * Renders `CardEcosystemPage` for a game and slug pair, with head tags from `cardHubHead`; a path
 * with one segment goes to `/card/$slug`.
 */
import { createFileRoute } from '@tanstack/react-router'
import { CardEcosystemPage } from '@/components/catalogue/ecosystem/card/CardEcosystemPage'
import { cardHubHead } from '@/lib/catalogue/cards/card-heads'

export const Route = createFileRoute('/card/$game/$slug')({ head: cardHubHead, component: CardEcosystemPage })
