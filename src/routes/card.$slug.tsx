/*
 * Renders `CardHubPage` for a path that has a slug but no game, with head tags from
 * `marketHubHead`.
 */
import { createFileRoute } from '@tanstack/react-router'
import { CardHubPage } from '@/components/catalogue/card-hub/CardHubPage'
import { marketHubHead } from '@/lib/catalogue/cards/card-heads'

export const Route = createFileRoute('/card/$slug')({ head: marketHubHead, component: CardHubPage })
