// `npm run bench`: measures the figures of docs/performance.md on this machine. `npm run bench -- deals`
// measures one area alone, and `npm run bench -- messages` runs one of its benches.
import { fork } from 'node:child_process'
import { once } from 'node:events'
import { cpus } from 'node:os'
import { benchAnalytics } from './bench/analytics.ts'
import { benchBackend } from './bench/backend.ts'
import { benchBrowse } from './bench/browse.ts'
import { benchCardDatabases } from './bench/card-databases.ts'
import { benchCardHubs } from './bench/card-hubs.ts'
import { benchCatalogues } from './bench/catalogues.ts'
import { benchCommunity } from './bench/community.ts'
import { benchDeckAudits } from './bench/deck-audits.ts'
import { benchDecks } from './bench/decks.ts'
import { benchDiscovery } from './bench/discovery.ts'
import { benchEffectCoverage } from './bench/effect-coverage.ts'
import { benchEffects } from './bench/effects.ts'
import { benchFrame } from './bench/frame.ts'
import { benchGames } from './bench/games.ts'
import { benchInsights } from './bench/insights.ts'
import { benchListingPage } from './bench/listing-page.ts'
import { benchMarketReferences } from './bench/market-references.ts'
import { benchMessages } from './bench/messages.ts'
import { benchMixedLoad } from './bench/mixed-load.ts'
import { benchNotifications } from './bench/notifications.ts'
import { benchPlaytest } from './bench/playtest.ts'
import { benchPortfolio } from './bench/portfolio.ts'
import { benchPregrade } from './bench/pregrade.ts'
import { benchScheduler } from './bench/scheduler.ts'
import { benchScrydex } from './bench/scrydex.ts'
import { benchSellers } from './bench/sellers.ts'
import { benchStaff } from './bench/staff.ts'
import { benchYuyutei } from './bench/yuyutei.ts'

const AREAS: Record<string, Record<string, () => Promise<string[]>>> = {
  app: { frame: benchFrame },
  backend: { reads: benchBackend, load: benchMixedLoad },
  listings: { listing: benchListingPage },
  discovery: { browse: benchBrowse, home: benchDiscovery },
  deals: { messages: benchMessages },
  sellers: { sellers: benchSellers },
  community: { community: benchCommunity },
  notifications: { notifications: benchNotifications },
  catalogue: { references: benchMarketReferences, cards: benchCardDatabases, hubs: benchCardHubs },
  providers: {
    scrydex: benchScrydex,
    scheduler: benchScheduler,
    yuyutei: benchYuyutei,
    imports: benchCatalogues,
  },
  collector: { portfolio: benchPortfolio, pregrade: benchPregrade, insights: benchInsights },
  decks: { decks: benchDecks },
  simulator: { effects: benchEffects, games: benchGames, playtest: benchPlaytest },
  staff: { staff: benchStaff },
  audits: { coverage: benchEffectCoverage, analytics: benchAnalytics, 'deck-audits': benchDeckAudits },
}

const benches = Object.entries(AREAS).flatMap(([area, ofArea]) =>
  Object.entries(ofArea).map(([name, run]) => ({ area, name, run })),
)
const [wanted, alone] = process.argv.slice(2)

if (alone) {
  // Ctrl+C also has to end the bench's child processes, which happens on the "exit" event.
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => process.exit(1))
  const bench = benches.find(({ area, name }) => area === wanted && name === alone) ?? refuse()
  for (const line of await bench.run()) console.log(`- ${line}`)
  process.exit(0)
}

const chosen = benches.filter(({ area, name }) => !wanted || wanted === area || wanted === name)
if (chosen.length === 0) refuse()
console.log(`${cpus().length} × ${cpus()[0]?.model.trim()}, Node.js ${process.version}`)
for (const { area, name } of chosen) {
  console.log(`\n${area}: ${name}`)
  // Each bench has its own process, since it changes the environment and leaves a heap that slows others.
  const [code] = await once(fork(import.meta.filename, [area, name]), 'exit')
  if (code === 0) continue
  console.error(`The bench "${name}" failed.`)
  process.exitCode = 1
}

function refuse(): never {
  console.error('Name an area, or one of its benches:')
  for (const [area, ofArea] of Object.entries(AREAS))
    console.error(`  ${area}: ${Object.keys(ofArea).join(', ')}`)
  process.exit(1)
}
