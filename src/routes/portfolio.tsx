import { createFileRoute, Outlet } from '@tanstack/react-router'

// No sign-in gate here: shared portfolios are a child route.
export const Route = createFileRoute('/portfolio')({ component: Outlet })
