import { createFileRoute } from '@tanstack/react-router'
import { AdminPage } from '@/components/staff/console/AdminPage'
import { AdminRouteError } from '@/components/staff/console/AdminRouteError'
import { readText } from '@/lib/app/router/search-values'

export const Route = createFileRoute('/admin')({
  validateSearch: (search): { tab?: string; view?: string } => ({
    tab: readText(search.tab),
    view: readText(search.view),
  }),
  component: AdminPage,
  errorComponent: AdminRouteError,
})
