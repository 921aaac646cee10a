/*
 * Connects `/privacy` to the privacy policy page and gives it a fixed title and description, with
 * no loader.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PrivacyPage } from '@/components/app/text-pages/PrivacyPage'

export const Route = createFileRoute('/privacy')({
  head: () => ({
    meta: [
      { title: 'Privacy Policy · Holvane' },
      { name: 'description', content: 'How Holvane collects, uses, and protects your personal information.' },
    ],
  }),
  component: PrivacyPage,
})
