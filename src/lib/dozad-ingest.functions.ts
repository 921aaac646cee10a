import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireCatalogueAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import { importCardRange } from '@/lib/providers/catalogue-imports/one-piece/set-backfill.server'
import { readSetCoverage } from '@/lib/providers/catalogue-imports/one-piece/set-coverage.server'
import { importStarterDeck } from '@/lib/providers/catalogue-imports/one-piece/starter-backfill.server'

const cardNumber = z.int().min(1).max(500)

const rangeSchema = z.object({
  setCode: z
    .string()
    .trim()
    .regex(/^[A-Za-z0-9]+$/, 'Set code must be alphanumeric')
    .max(8),
  fromNumber: cardNumber.default(1),
  toNumber: cardNumber.default(130),
})

const starterSchema = z.object({
  setCode: z
    .string()
    .trim()
    .regex(/^ST\d{1,2}$/i, 'Starter deck code must look like ST01..ST30'),
})

export const auditCardCoverage = createServerFn({ method: 'GET' })
  .middleware([requireCatalogueAdmin])
  .handler(({ context }) => readSetCoverage(context))

export const backfillSet = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(rangeSchema))
  .handler(({ data, context }) => importCardRange(data, context))

export const backfillStarterDeck = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(starterSchema))
  .handler(({ data, context }) => importStarterDeck(data.setCode, context))
