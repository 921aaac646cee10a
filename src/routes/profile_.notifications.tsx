/*
 * The underscore in `profile_` keeps this page from nesting under `/profile`, while its URL is
 * still `/profile/notifications`.
 */
import { createFileRoute } from '@tanstack/react-router'
import { NotificationsSettingsPage } from '@/components/notifications/settings/NotificationsSettingsPage'

export const Route = createFileRoute('/profile_/notifications')({ component: NotificationsSettingsPage })
