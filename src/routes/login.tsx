/*
 * Renders `LoginPage`, with an optional `redirect` text value in the URL; the route itself sends
 * the visitor nowhere.
 */
import { createFileRoute } from '@tanstack/react-router'
import { LoginPage } from '@/components/accounts/auth/LoginPage'
import { strict, strictSearch } from '@/lib/app/router/strict-search'

export const Route = createFileRoute('/login')({
  validateSearch: strictSearch({ redirect: strict.text() }),
  component: LoginPage,
})
