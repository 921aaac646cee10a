import { createFileRoute } from '@tanstack/react-router'
import { ProfilePage } from '@/components/profile/ProfilePage'

export const Route = createFileRoute('/profile')({ component: ProfilePage })
