/**
 * Sorts the server's entry points into four groups by who may call them, as the expected side of
 * the checks in guards.spec.ts. Each block of text is trimmed and split at any whitespace, so line
 * breaks and indentation don't matter and no empty name appears. The guards compare all groups
 * together with the built functions and the endpoint routes, so a new one must be added to exactly
 * one group. Its group decides what is tested: members' and admins' functions must answer 401
 * without a valid sign-in, admins' functions 403 to other accounts, and `secret` paths must refuse
 * ordinary keys and GET requests.
 */
const names = (text: string) => text.trim().split(/\s+/)

/** Every entry point of the server, by who may call it: functions by name, endpoints by path. */
export const ENTRY_POINTS = {
  public: names(`
    /robots.txt /sitemap.xml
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
  `),
  // Some of these also check whose row it is, or whether the caller is staff, which their features' tests
  // cover.
  member: names(`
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
  `),
  admin: names(`
    persistAiGameTraces auditCardImages syncCardImages listFailedCardImages extractCardFromImage upsertCard
    deleteCard getLatestCoverageScan saveCoverageScan getAllCardsForCoverage getFullCardCatalog
    getSavedDeckCatalog auditCardCoverage backfillSet backfillStarterDeck listMissingCards resolveMissingCard
    ignoreMissingCard deleteMissingCard listGundamYuyuteiSets upsertGundamYuyuteiSet deleteGundamYuyuteiSet
    syncGundamYuyuteiSet listGundamYuyuteiSyncJobs getGundamYuyuteiSetDetail syncAllGundamYuyuteiSets
    reportGundamAliasCoverage getGundamAutoSyncSettings updateGundamAutoSyncSettings getAdminInsightSettings
    updateAdminInsightSettings auditPokemonGradingData estimateEligibleCount generateGradingUpsideSnapshot
    clearGradingUpsideSnapshot listGradingUpsideRuns getLatestUpsidePreviewAdmin getLorcanaStatus
    testLorcanaConnection listLorcanaExpansionsAdmin listLorcanaSyncJobs getLorcanaCoverage
    syncLorcanaExpansions syncLorcanaExpansionCards syncLorcanaExpansionPrices getLorcanaExpansionVariantAudit
    rawLorcanaGet searchLorcanaCardsAdmin getOpEnStatus testOpEnConnection listOpEnExpansions listOpEnSyncJobs
    getOpEnCoverage syncOpEnExpansions syncOpEnExpansionCards syncOpEnExpansionPrices
    getOpEnExpansionVariantAudit listPokemonSetsAdmin importPokemonSets importPokemonSetCards
    importPokemonSetsJp importPokemonSetCardsJp importPokemonSetManualJp syncPokemonImages
    listFailedPokemonImages auditPokemon auditPokemonJpCoverage searchPokemonCardsAdmin
    updatePokemonCardAliases backfillPokemonJpAliases getPokemonAutoStatus updatePokemonAutoSettings
    setPokemonExpansionSyncLane setPokemonExpansionPriority listPokemonExpansions estimatePokemonAutoRun
    runPokemonAutoNow syncPokemonExpansionNow getPptStatus testPokemonPriceTrackerConnection rawPptApiTest
    listPptSets listPptSyncJobs listPptCards syncPokemonPriceTrackerSets syncPokemonPriceTrackerCardsBySet
    syncPokemonPriceTrackerCardDetails syncPokemonPriceTrackerPriceHistory syncPokemonPriceTrackerPopReports
    getRiftboundAutoStatus updateRiftboundAutoSettings setRiftboundExpansionPriority estimateRiftboundAutoRun
    runRiftboundAutoNow getRiftboundStatus testRiftboundConnection listRiftboundExpansions
    listRiftboundSyncJobs getRiftboundCoverage syncRiftboundExpansions syncRiftboundExpansionCards
    syncRiftboundExpansionPrices syncRiftboundCard estimateRiftboundSync listRiftboundMissingPriceCards
    getScrydexStatus testScrydexConnection rawScrydexApiTest syncScrydexExpansions syncScrydexCardWithPrices
    syncScrydexPriceHistory syncScrydexExpansionCards syncScrydexExpansionPrices getScrydexCoverage
    estimateBatchSync runBatchSync getBatchSyncStatus clearStaleBatchLock clearPriceUnavailable
    listScrydexSyncJobs listScrydexUnmatched listScrydexCards listScrydexWebhookEvents listScrydexExpansions
    updateYuyuteiExchangeRate syncYuyuteiForexNow getYuyuteiOrigin listYuyuteiSets upsertYuyuteiSet
    deleteYuyuteiSet syncYuyuteiSet listYuyuteiSyncRuns getYuyuteiSetDetail syncAllYuyuteiSets
    getYuyuteiAutoSyncSettings updateYuyuteiAutoSyncSettings getVariantMappingWorkspace setVariantMapping
    deleteVariantMapping
  `),
  secret: names(`
    /api/public/hooks/gundam-yuyutei-auto-sync /api/public/hooks/market-linked-reprice
    /api/public/hooks/pokemon-fx-sync /api/public/hooks/pokemon-scrydex-auto-sync
    /api/public/hooks/riftbound-scrydex-auto-sync /api/public/hooks/scrydex
    /api/public/hooks/yuyutei-auto-sync /api/public/hooks/yuyutei-forex-sync /api/public/push-fanout
    /brenvik/email/auth/preview /brenvik/email/auth/webhook /brenvik/email/queue/process
  `),
}
