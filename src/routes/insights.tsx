/*
 * Gives the insights pages a common parent that adds no markup, since `Outlet` renders the
 * matching child.
 */
import { createFileRoute, Outlet } from '@tanstack/react-router'

export const Route = createFileRoute('/insights')({ component: Outlet })
