/*
 * Connects `/pregrade` to the AI pre-grading page and gives it fixed head tags, whose description
 * says the result is not an official grade.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PreGradePage } from '@/components/collector/pregrade/PreGradePage'

export const Route = createFileRoute('/pregrade')({
  head: () => ({
    meta: [
      { title: 'AI Pre-Grade — Holvane' },
      {
        name: 'description',
        content:
          'Holvane AI Pre-Grade: an assistant tool that gives a quick condition read on your trading cards. Not an official PSA/BGS/CGC grade.',
      },
    ],
  }),
  component: PreGradePage,
})
