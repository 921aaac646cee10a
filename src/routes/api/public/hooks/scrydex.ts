import { createFileRoute } from '@tanstack/react-router'
import { refuseMethod } from '@/lib/providers/scheduler/hook-frame.server'
import { receiveScrydexEvent } from '@/lib/providers/scrydex/webhook.server'

export const Route = createFileRoute('/api/public/hooks/scrydex')({
  server: { handlers: { ANY: refuseMethod, POST: ({ request }) => receiveScrydexEvent(request) } },
})
