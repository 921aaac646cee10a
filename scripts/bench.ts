// `npm run bench`: the figures that the README quotes, measured on this machine.
import { cpus } from 'node:os'
import { benchBackend } from './bench/backend.ts'
import { benchBrowse } from './bench/browse.ts'
import { benchCardDatabases } from './bench/card-databases.ts'
import { benchCardHubs } from './bench/card-hubs.ts'
import { benchCatalogues } from './bench/catalogues.ts'
import { benchCommunity } from './bench/community.ts'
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
import { benchNotifications } from './bench/notifications.ts'
import { benchPlaytest } from './bench/playtest.ts'
import { benchPortfolio } from './bench/portfolio.ts'
import { benchPregrade } from './bench/pregrade.ts'
import { benchScheduler } from './bench/scheduler.ts'
import { benchScrydex } from './bench/scrydex.ts'
import { benchSellers } from './bench/sellers.ts'
import { benchStaff } from './bench/staff.ts'
import { benchYuyutei } from './bench/yuyutei.ts'

const [only] = process.argv.slice(2)
const benches = {
  frame: benchFrame,
  backend: benchBackend,
  browse: benchBrowse,
  listing: benchListingPage,
  discovery: benchDiscovery,
  sellers: benchSellers,
  notifications: benchNotifications,
  messages: benchMessages,
  community: benchCommunity,
  staff: benchStaff,
  references: benchMarketReferences,
  cards: benchCardDatabases,
  hubs: benchCardHubs,
  scrydex: benchScrydex,
  scheduler: benchScheduler,
  yuyutei: benchYuyutei,
  catalogues: benchCatalogues,
  portfolio: benchPortfolio,
  pregrade: benchPregrade,
  insights: benchInsights,
  decks: benchDecks,
  effects: benchEffects,
  coverage: benchEffectCoverage,
  games: benchGames,
  playtest: benchPlaytest,
}

console.log(`${cpus().length} × ${cpus()[0]?.model.trim()}, Node.js ${process.version}`)
for (const [name, run] of Object.entries(benches)) {
  if (only && only !== name) continue
  for (const line of await run()) console.log(`- ${line}`)
}
process.exit(0)
