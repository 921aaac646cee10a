import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireCatalogueAdmin } from '@/lib/accounts/auth/require-admin'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import {
  answerReport,
  countReports,
  readQueue,
  removeReport,
} from '@/lib/providers/catalogue-imports/one-piece/missing-cards.server'

const reportedCode = z
  .string()
  .trim()
  .min(1)
  .max(40)
  .regex(/^[A-Za-z0-9-]+$/, 'Card code must be alphanumeric with hyphens')

const answerSchema = z.object({ id: z.guid(), notes: z.string().max(500).optional() })

export const reportMissingCards = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(z.object({ codes: z.array(reportedCode).min(1).max(50) }))
  .handler(({ data, context }) => countReports(data.codes, context))

export const listMissingCards = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(
    z.object({ status: z.enum(['pending', 'resolved', 'ignored', 'all']).default('pending') }).prefault({}),
  )
  .handler(({ data, context }) => readQueue(data.status, context))

export const resolveMissingCard = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(answerSchema)
  .handler(({ data, context }) => answerReport(data, 'resolved', context))

export const ignoreMissingCard = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(answerSchema)
  .handler(({ data, context }) => answerReport(data, 'ignored', context))

export const deleteMissingCard = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(z.object({ id: z.guid() }))
  .handler(({ data, context }) => removeReport(data.id, context))
