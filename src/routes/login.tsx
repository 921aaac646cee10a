import { createFileRoute } from '@tanstack/react-router'
import { LoginPage } from '@/components/accounts/auth/LoginPage'
import { requireSearchText } from '@/lib/app/router/search-values'

export const Route = createFileRoute('/login')({
  validateSearch: (search): { redirect?: string } => ({ redirect: requireSearchText(search.redirect) }),
  component: LoginPage,
})
