/*
 * Connects the grading insights to the public page and to the admin page. Two functions, for the
 * settings and the latest results, run without middleware; the others require an admin. The
 * handlers read the clock themselves and pass the time along, so a client can't choose the moment
 * that an evaluation refers to.
 */
import { createServerFn } from '@tanstack/react-start'
import { requireAdmin } from '@/lib/accounts/auth/require-admin'
import { auditGradingData } from '@/lib/collector/insights/prices.server'
import { listRuns, readAdminPreview, readPublicResults } from '@/lib/collector/insights/results.server'
import {
  changeSettings,
  fetchSettings,
  readSettings,
  unpublish,
} from '@/lib/collector/insights/settings.server'
import { estimateSnapshots, generateSnapshots } from '@/lib/collector/insights/snapshots.server'
import {
  CategoryParam,
  CategorySelector,
  toEditableGradingUpsideSettingsPayload,
} from '@/lib/collector/insights/upside-schema'

/**
 * Uses `readSettings`, whereas the admin counterpart uses `fetchSettings`; keep the two apart when
 * changing either.
 */
export const getPublicInsightSettings = createServerFn({ method: 'GET' }).handler(() => readSettings())

export const getLatestUpsideResults = createServerFn({ method: 'GET' })
  .validator(CategoryParam)
  .handler(({ data }) => readPublicResults(data.category, Date.now()))

export const getAdminInsightSettings = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => fetchSettings())

/**
 * The validator is a function that builds the editable payload, so `changeSettings` gets its
 * result and not the raw input.
 */
export const updateAdminInsightSettings = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(toEditableGradingUpsideSettingsPayload)
  .handler(({ data }) => changeSettings(data))

export const auditPokemonGradingData = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => auditGradingData(Date.now()))

/**
 * Takes no input, so the estimate can't be narrowed to one category as the generation can.
 */
export const estimateEligibleCount = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .handler(() => estimateSnapshots(Date.now()))

export const generateGradingUpsideSnapshot = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(CategorySelector)
  .handler(({ data }) => generateSnapshots(data.category, Date.now()))

/**
 * Calls `unpublish` for the selected category, which is validated by the same selector as for
 * generating.
 */
export const clearGradingUpsideSnapshot = createServerFn({ method: 'POST' })
  .middleware([requireAdmin])
  .validator(CategorySelector)
  .handler(({ data }) => unpublish(data.category))

export const listGradingUpsideRuns = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .handler(() => listRuns())

export const getLatestUpsidePreviewAdmin = createServerFn({ method: 'GET' })
  .middleware([requireAdmin])
  .validator(CategoryParam)
  .handler(({ data }) => readAdminPreview(data.category))
