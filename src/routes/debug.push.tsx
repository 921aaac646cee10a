/*
 * Renders `PushDebug` at `/debug/push`, with no head or loader of its own.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PushDebug } from '@/components/notifications/push-debug/PushDebug'

export const Route = createFileRoute('/debug/push')({ component: PushDebug })
