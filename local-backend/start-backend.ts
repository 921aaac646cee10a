import type { Server } from 'srvx'
import type { Backend, Service } from './backend.ts'
import { startServer } from './http/server.ts'
import { restService } from './rest/rest-service.ts'
import { storageService } from './storage/storage-service.ts'

/** Every part of the backend by the path below which it answers. */
const SERVICES: Record<string, Service> = {
  '/rest/v1': restService,
  '/storage/v1': storageService,
}

/** Starts all services on one server. Port 0 takes a free port and writes it into the settings. */
export async function startBackend(backend: Backend): Promise<Server> {
  const { settings } = backend
  const server = await startServer(backend, SERVICES)
  if (settings.port === 0) {
    settings.port = Number(new URL(server.url!).port)
    settings.url = `http://localhost:${settings.port}`
  }
  return server
}
