import { createServerFn } from '@tanstack/react-start'
import { requireCatalogueAdmin } from '@/lib/accounts/auth/require-admin'
import { storeTraces } from '@/lib/simulator/playtest/diagnostics/store-traces.server'
import { InputSchema } from '@/lib/simulator/playtest/diagnostics/trace-schema'

export const persistAiGameTraces = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(InputSchema)
  .handler(({ data }) => storeTraces(data))
