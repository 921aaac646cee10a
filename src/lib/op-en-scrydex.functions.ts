import { createServerFn } from '@tanstack/react-start'
import { requireAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import { OP_EN } from '@/lib/op-en-scrydex.server'
import { listExpansions, syncExpansions } from '@/lib/providers/scrydex/catalogue.server'
import { pingScrydex } from '@/lib/providers/scrydex/client.server'
import { catalogueInput, expansionInput, pageInput } from '@/lib/providers/scrydex/input-schemas'
import { listJobs } from '@/lib/providers/scrydex/jobs.server'
import { auditOpEnVariants } from '@/lib/providers/scrydex/op-en/op-en-audit.server'
import { readOpEnCoverage } from '@/lib/providers/scrydex/op-en/op-en-coverage.server'
import { syncCardPage, syncPricePage } from '@/lib/providers/scrydex/page-import.server'
import { readStatus } from '@/lib/providers/scrydex/status.server'

export const getOpEnStatus = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readStatus(OP_EN))

export const testOpEnConnection = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(() => pingScrydex(OP_EN))

export const listOpEnExpansions = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listExpansions(OP_EN))

export const listOpEnSyncJobs = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listJobs(OP_EN, 50))

export const getOpEnCoverage = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => readOpEnCoverage())

export const syncOpEnExpansions = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(catalogueInput))
  .handler(({ data }) => syncExpansions(OP_EN, data))

export const syncOpEnExpansionCards = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(pageInput(250)))
  .handler(({ data }) => syncCardPage(OP_EN, data))

export const syncOpEnExpansionPrices = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(pageInput(250)))
  .handler(({ data }) => syncPricePage(OP_EN, data))

export const getOpEnExpansionVariantAudit = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(parseInput(expansionInput))
  .handler(({ data }) => auditOpEnVariants(data.expansionId))
