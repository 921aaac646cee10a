/*
 * Renders `NewBreak` at `/breaks/new` with a fixed title and no route loader.
 */
import { createFileRoute } from '@tanstack/react-router'
import { NewBreak } from '@/components/community/breaks/NewBreak'

export const Route = createFileRoute('/breaks/new')({
  head: () => ({ meta: [{ title: 'Go Live — Holvane Breaks' }] }),
  component: NewBreak,
})
