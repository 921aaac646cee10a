/*
 * Connects `/profile` to the profile page.
 */
import { createFileRoute } from '@tanstack/react-router'
import { ProfilePage } from '@/components/accounts/profile/ProfilePage'
import { readText } from '@/lib/app/router/search-values'

export const Route = createFileRoute('/profile')({
  // The result holds `tab` alone, as read by `readText`.
  validateSearch: (search): { tab?: string } => ({ tab: readText(search.tab) }),
  component: ProfilePage,
})
