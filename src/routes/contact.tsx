/*
 * Renders `ContactPage`, the support page, with a fixed title and description and no data loaded
 * by the route.
 */
import { createFileRoute } from '@tanstack/react-router'
import { ContactPage } from '@/components/app/text-pages/ContactPage'

export const Route = createFileRoute('/contact')({
  head: () => ({
    meta: [
      { title: 'Contact Holvane · Support' },
      {
        name: 'description',
        content: 'Get help with your account, listings, transactions, or data on Holvane.',
      },
    ],
  }),
  component: ContactPage,
})
