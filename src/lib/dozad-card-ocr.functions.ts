/*
 * Lets a catalogue admin send a card photo, with an optional hint, to `readCardPhoto` on the
 * server.
 */
import { createServerFn } from '@tanstack/react-start'
import { z } from 'zod'
import { requireCatalogueAdmin } from '@/lib/accounts/auth/require-admin'
import { parseInput } from '@/lib/base/parse-input'
import { readCardPhoto } from '@/lib/providers/catalogue-imports/one-piece/card-photo.server'

/**
 * The limits count characters, not bytes: base64 takes four for every three bytes, so the image
 * can have about 7.5 MB.
 */
const photoSchema = z.object({
  imageDataUrl: z
    .string()
    .min(32)
    .max(10_000_000)
    .regex(/^data:image\/[a-zA-Z0-9.+-]+;base64,/, 'Must be a base64 image data URL'),
  hint: z.string().max(200).optional(),
})

export const extractCardFromImage = createServerFn({ method: 'POST' })
  .middleware([requireCatalogueAdmin])
  .validator(parseInput(photoSchema))
  .handler(({ data }) => readCardPhoto(data))
