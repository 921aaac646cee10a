import { runnerImport } from 'vite'
import { readPrintedCards, toCatalogueRow } from '../../local-backend/demo/printed-cards.ts'
import { cardApiMock } from '../../local-backend/providers/card-api.ts'
import { startMock } from '../../local-backend/providers/mock-provider.ts'
import type { Audit, Run } from '../../src/lib/audits/frame/audit.ts'
import { format } from './measure.ts'

type App = typeof import('./deck-audits-app.ts')

/** Measures the requests and the storage of each deck audit, and how much longer it takes with more decks. */
export async function benchDeckAudits(): Promise<string[]> {
  const api = await startMock(cardApiMock)
  Object.assign(process.env, cardApiMock.settings(api.url))
  const { module: app } = await runnerImport<App>('./scripts/bench/deck-audits-app.ts', {
    resolve: {
      tsconfigPaths: true,
      alias: [
        {
          find: /^.*\/(dozad|one-piece)-cards\.functions$/,
          replacement: `${import.meta.dirname}/card-functions.ts`,
        },
      ],
    },
  })
  app.catalogue.rows = readPrintedCards().map(toCatalogueRow)
  const { warn } = console
  // The resolver warns about every card without a picture.
  console.warn = () => {}

  const reports = new Map<Audit, unknown>()
  const run = { pause: async () => {}, reportOf: (audit: Audit) => reports.get(audit) } as Run
  /** Runs an audit as on a page that was just opened in a new browser. */
  async function measure(audit: Audit) {
    app.forgetCards()
    api.reset()
    const input = await audit.load(undefined, run)
    reports.set(audit, audit.build(input, new Date()))
    app.reportStore(audit.storage!).tryWrite(reports.get(audit))
    return {
      requests: `${app.catalogue.requests} backend and ${(await api.listRequests()).length} API requests`,
      size: window.localStorage.getItem(audit.storage!.key)?.length ?? 0,
      time: timeFastest(() => audit.build(input, new Date())),
    }
  }

  const few = []
  for (const audit of app.DECK_AUDITS) few.push({ audit, ...(await measure(audit)) })
  const copies = Array.from({ length: 9 }, (_, copy) =>
    app.STARTER_DECKS.map((deck) => ({ ...deck, id: `${deck.id}-${copy}` })),
  )
  app.STARTER_DECKS.push(...copies.flat())
  const lines: string[] = []
  for (const { audit, requests, size, time } of few) {
    const growth = (await measure(audit)).time / time
    lines.push(
      `${audit.title}: ${requests}, ${format(size / 1000)} KB; 40 decks build in ${growth.toFixed(1)} times the time of 4`,
    )
  }
  console.warn = warn
  Reflect.deleteProperty(globalThis, 'window')
  await api.stop()
  return [
    ...lines,
    `All fourteen deck reports: ${format(few.reduce((sum, { size }) => sum + size, 0) / 1000)} KB of browser storage`,
  ]
}

/**
 * Returns the time of the fastest of many runs, since pauses of a busy machine would distort such short
 * times.
 */
function timeFastest(work: () => unknown) {
  const times = Array.from({ length: 200 }, () => {
    const started = performance.now()
    work()
    return performance.now() - started
  })
  return Math.min(...times)
}
