import { createFileRoute } from '@tanstack/react-router'
import { LoginPage } from '@/components/auth/LoginPage'
import { requireSearchText } from '@/lib/router/search-values'

export const Route = createFileRoute('/login')({
  validateSearch: (search): { redirect?: string } => ({ redirect: requireSearchText(search.redirect) }),
  component: LoginPage,
})
