import { createFileRoute } from '@tanstack/react-router'
import { AdminPage } from '@/components/admin/AdminPage'
import { AdminRouteError } from '@/components/admin/AdminRouteError'
import { readText } from '@/lib/router/search-values'

export const Route = createFileRoute('/admin')({
  validateSearch: (search): { tab?: string } => ({ tab: readText(search.tab) }),
  component: AdminPage,
  errorComponent: AdminRouteError,
})
