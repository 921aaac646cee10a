/*
 * Connects `/safety` to the buyer safety tips page and gives it a fixed title and description,
 * with no loader.
 */
import { createFileRoute } from '@tanstack/react-router'
import { SafetyPage } from '@/components/app/text-pages/SafetyPage'

export const Route = createFileRoute('/safety')({
  head: () => ({
    meta: [
      { title: 'Buyer Safety Tips · Holvane' },
      { name: 'description', content: 'Tips to buy and sell trading cards safely on Holvane Marketplace.' },
    ],
  }),
  component: SafetyPage,
})
