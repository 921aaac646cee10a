/*
 * Renders `DataDeletionPage`, which covers how to ask for an account and its personal data to be
 * deleted, under fixed head text.
 */
import { createFileRoute } from '@tanstack/react-router'
import { DataDeletionPage } from '@/components/app/text-pages/DataDeletionPage'

export const Route = createFileRoute('/data-deletion')({
  head: () => ({
    meta: [
      { title: 'Data Deletion · Holvane' },
      { name: 'description', content: 'How to request deletion of your Holvane account and personal data.' },
    ],
  }),
  component: DataDeletionPage,
})
