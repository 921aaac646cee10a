import { createFileRoute } from '@tanstack/react-router'
import { AdminPage } from '@/components/admin/AdminPage'
import { AdminRouteError } from '@/components/admin/AdminRouteError'

export const Route = createFileRoute('/admin')({ component: AdminPage, errorComponent: AdminRouteError })
