import { globSync, readFileSync } from 'node:fs'
import { connectAs } from '../backend'
import { expect, test } from '../page'
import { listServerFunctions } from '../server-functions'

const names = (text: string) => text.trim().split(/\s+/)

/** What anybody may call. */
const PUBLIC = names(`
  getCardByCode getCardsByCodes searchCards listDozadSets listDozadCardsBySet listGundamPublicSets
  getGundamHasPublicData listGundamCardsBySet getGundamCardVariants searchGundamCards
  getGundamPublicExchangeRate getGundamYuyuteiExchangeRate getEcoMetaSnapshot getListingIntelligence
  getEcoForCard getEcoForDeck getArchetypeForLeader getCardFamily getPublicInsightSettings
  getLatestUpsideResults listLorcanaSets listLorcanaCardsByExpansion getLorcanaCardDetail searchLorcanaCards
  getLorcanaHasPublicData getMarketReference searchOnePieceCards getCardApiBase listOpEnSets
  listOpEnCardsByExpansion getOpEnCardDetail getOpEnHasPublicData getUsdPhpRate listPokemonSets
  getPokemonSet listPokemonCardsByExpansion listAllPokemonCardsByExpansion searchPokemonCards
  getPokemonCardDetail listPokemonVariantsForCard getRiftboundHasPublicData searchRiftboundCards
  listRiftboundSets getRiftboundSet listAllRiftboundCardsByExpansion getRiftboundCardDetail searchTradeCards
  resolveTradeReference getYuyuteiExchangeRate getYuyuteiPricesForCard searchCardsForPriceCheck
  getPriceIntelligence getPublicShare
`)

/** What every member may call. Whatever stands in neither list has to refuse all but admins. */
const MEMBER = names(`
  reportMissingCards refreshListingReference addMultiHolding updateMultiHolding removeMultiHolding
  listMultiHoldings getPortfolioDiagnostics resolveReferencePricePhp resolveGradedReferencePricePhp
  refreshMultiHoldingPrices getMyShare listMyShareableItems createOrUpdateShare setShareActive
  regenerateShareToken refreshMyShareSnapshot addHolding updateHolding removeHolding getPortfolioSummary
  addWatch removeWatch listWatches getPregradeUsage consumePregradeScan detectCardBorders analyzePregrade
  listPregradeScans deletePregradeScan saveCenteringRefinement submitPregradeFeedback listPregradeFeedback
  setPregradeReviewStatus upsertAlertsForVariant listAlertsForVariant getAlertCountsByVariant
  sendDirectFcmTest runFanoutDiagnostic registerPushToken deactivatePushToken savePushSubscription
  deletePushSubscription getNotificationPrefs updateNotificationPrefs sendTestPush listSavedDecks saveDeck
  publishDeck unpublishDeck deleteSavedDeck cloneSavedDeck
`)

const functions = listServerFunctions(/\.functions\.ts$/)

test('every server function refuses whoever is not meant to call it', async ({ request }) => {
  const { session } = await connectAs('moderator')
  async function statusOf({ name, method }: (typeof functions)[number], token?: string) {
    const headers = { 'sec-fetch-site': 'same-origin', ...(token && { authorization: `Bearer ${token}` }) }
    return (await request.fetch(`/_serverFn/${name}`, { method, headers })).status()
  }

  const faults: string[] = []
  for (const guarded of functions.filter(({ name }) => !PUBLIC.includes(name))) {
    if ((await statusOf(guarded)) !== 401) faults.push(`${guarded.name} lets a visitor in`)
    if (MEMBER.includes(guarded.name)) continue
    if ((await statusOf(guarded, session.access_token)) !== 403)
      faults.push(`${guarded.name} lets a moderator in`)
  }
  expect(faults).toEqual([])
  expect(functions.map(({ name }) => name)).toEqual(expect.arrayContaining([...PUBLIC, ...MEMBER]))
})

test('every endpoint that takes a post wants its secret, and no member’s token will do', async ({
  request,
}) => {
  const { session } = await connectAs('admin')
  const paths = globSync('**/*.ts', { cwd: 'src/routes' })
    .filter((file) => readFileSync(`src/routes/${file}`, 'utf8').includes('POST'))
    .map((file) => `/${file.replace(/\.ts$/, '')}`)
  expect(paths).toContain('/api/public/push-fanout')

  const token = session.access_token
  for (const path of paths) {
    for (const headers of [undefined, { authorization: `Bearer ${token}`, apikey: token }]) {
      const answer = await request.post(path, { headers, data: {} })
      expect([401, 403], `${path} answered ${answer.status()}`).toContain(answer.status())
    }
  }
})
