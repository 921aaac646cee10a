import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireCatalogueAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import {
  copyCardImages,
  countCardImages,
  readFailedCardImages,
} from '@/lib/providers/catalogue-imports/one-piece/card-images.server'

const copySchema = z
  .object({
    codes: z.array(z.string().min(1).max(40)).max(200).optional(),
    limit: z.int().min(1).max(100).default(25),
    retryFailed: z.boolean().optional(),
  })
  .prefault({})

export const auditCardImages = createServerFn({ method: 'GET' })
  .middleware([requireCatalogueAdmin])
  .handler(() => countCardImages())

export const syncCardImages = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(copySchema))
  .handler(({ data }) => copyCardImages(data))

export const listFailedCardImages = createServerFn({ method: 'GET' })
  .middleware([requireCatalogueAdmin])
  .handler(() => readFailedCardImages())
