import { createFileRoute, Outlet } from '@tanstack/react-router'

// No sign-in gate here: shared portfolios lie below it.
export const Route = createFileRoute('/portfolio')({ component: Outlet })
