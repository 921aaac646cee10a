import { authService } from './auth/auth-service.ts'
import type { Backend, Service } from './backend.ts'
import { healthService } from './http/health.ts'
import { nodeServerOf, startServer } from './http/server.ts'
import { googleService } from './platform/google-sign-in.ts'
import { outboxJsonService, outboxService, sendService } from './platform/outbox.ts'
import { startRealtime } from './realtime/start-realtime.ts'
import { restService } from './rest/rest-service.ts'
import { storageService } from './storage/storage-service.ts'

const SERVICES: Record<string, Service> = {
  '/health': healthService,
  '/rest/v1': restService,
  '/storage/v1': storageService,
  '/auth/v1': authService,
  '/platform/google': googleService,
  '/platform/send': sendService,
  '/outbox.json': outboxJsonService,
  '/outbox': outboxService,
}

export interface RunningBackend {
  close: () => Promise<void>
}

/** Starts all services on one server. With port 0, it uses a free port and writes that into the settings. */
export async function startBackend(backend: Backend): Promise<RunningBackend> {
  const { settings } = backend
  const server = await startServer(backend, SERVICES)
  if (settings.port === 0) {
    settings.port = Number(new URL(server.url!).port)
    settings.url = `http://localhost:${settings.port}`
  }
  const endRealtime = await startRealtime(backend, nodeServerOf(server))
  return {
    close: async () => {
      endRealtime()
      await server.close(true)
    },
  }
}
