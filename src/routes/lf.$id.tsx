/*
 * Renders `LFDetailPage` for the entry named by the `$id` path segment.
 */
import { createFileRoute } from '@tanstack/react-router'
import { LFDetailPage } from '@/components/community/lf/LFDetailPage'

export const Route = createFileRoute('/lf/$id')({ component: LFDetailPage })
