/*
 * Runs the deck audits from load to report against a small invented world of cards. setUp fills
 * the mocked deck list, the backend and the public API; runAudit then loads, builds and stores a
 * report in the reports map, where later audits of the same test find it through run.reportOf. The
 * card lookup and the audits themselves are real, while the data sources, the seed, the clock,
 * fetch and the browser's storage are replaced. Because the mocked modules keep references to
 * STARTER_DECKS and world, tests must change these in place and not assign new ones.
 */
import { createElement, Fragment } from 'react'
import { renderToStaticMarkup } from 'react-dom/server'
import { afterAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { STARTER_DECKS } from '@/data/starter-decks'
import type { Audit, Run } from '@/lib/audits/frame/audit'
import { reportStore } from '@/lib/audits/frame/report-store'
import { saveCardOverride } from '@/lib/decks/lookup/card-overrides'
import { lookUpCard } from '@/lib/decks/lookup/look-up-card.server'
import { getMissingCardReport } from '@/lib/decks/lookup/missing-cards'
import { clearCardDbCache } from '@/lib/dozad-cards'
import { DECK_AUDITS } from './deck-audits'
import { databaseIntegrityAudit } from './identity/database-integrity-audit'
import { evidenceAudit } from './identity/evidence-audit'
import { identityResolutionAudit } from './identity/identity-resolution-audit'
import { provenanceAudit } from './identity/provenance-audit'
import { repairPlanAudit } from './identity/repair-plan-audit'
import { labelVerificationAudit } from './lines/label-verification-audit'
import { sourceMappingAudit } from './lines/source-mapping-audit'
import { starterRepairAudit } from './lines/starter-repair-audit'
import { starterValidationAudit } from './lines/starter-validation-audit'
import { deckInitializationAudit } from './loading/deck-initialization-audit'
import { deckIntegrityAudit } from './loading/deck-integrity-audit'
import { deckLossAudit } from './loading/deck-loss-audit'
import { deckRealityAudit } from './loading/deck-reality-audit'
import { leaderClassificationAudit } from './loading/leader-classification-audit'

type Card = { code: string; name: string; type: string; color: string; power: number; traits: string[] }

/** The cards in the backend and in the public API. */
const world = vi.hoisted(() => ({ backend: [] as Card[], api: [] as Card[] }))

// Vitest moves vi.mock calls above the imports, so their factories can use world only because
// vi.hoisted creates it equally early. The deck list starts empty, and setUp fills this same
// array.
vi.mock('@/data/starter-decks', async (original) => ({ ...(await original<object>()), STARTER_DECKS: [] }))
// The raw source text has the code twice, once in a comment and once in a deck line.
vi.mock('@/data/starter-decks/index.ts?raw', () => ({ default: '// OP01-010\n2 OP01-010 Nami' }))
vi.mock('@/lib/simulator/engine/chance', async (original) => ({
  ...(await original<object>()),
  // With a fixed seed, what is drawn from it is the same in each run, which the file snapshot
  // depends on.
  freshSeed: () => 1,
}))
vi.mock('@/lib/dozad-cards.functions', () => ({
  // The first card with the code wins, so a card given by a test hides the default Zoro or Nami.
  getCardByCode: async ({ data }: { data: { code: string } }) =>
    world.backend.find(({ code }) => code === data.code) ?? null,
  // The search takes part of a name and minds the case: "Ace" finds both "Ace" and "Ace Jr".
  searchCards: async ({ data }: { data: { query: string } }) =>
    world.backend.filter(({ name }) => name.includes(data.query)),
}))
vi.mock('@/lib/one-piece-cards.functions', () => ({
  getCardApiBase: async () => 'https://cards.test',
  // Calls the real lookUpCard directly, without the server function around it.
  searchOnePieceCards: ({ data }: { data: { cardCode: string } }) => lookUpCard(data),
}))

async function answerAsApi(url: unknown) {
  // Unlike the backend, the API can return several cards for one code. The slashes on both sides
  // make sure that the whole code matches.
  const prints = world.api.filter(({ code }) => String(url).endsWith(`/${code}/`))
  const records = prints.map(({ code, name, type }) => ({
    card_set_id: code,
    card_name: name,
    card_type: type,
  }))
  // An unknown code is answered with 404 and an empty list. That is still an answer, unlike the
  // rejected fetch of the offline test.
  return Response.json(records, { status: records.length > 0 ? 200 : 404 })
}

/**
 * The changes come last and so override the defaults: a red character of 5000 power.
 */
const card = (code: string, name: string, changes?: Partial<Card>): Card => ({
  code,
  name,
  type: 'CHARACTER',
  color: 'Red',
  power: 5000,
  traits: [],
  ...changes,
})
const ZORO = card('OP01-001', 'Zoro', { type: 'LEADER' })
const NAMI = card('OP01-010', 'Nami')

/**
 * Sets up one deck with the leader Zoro and these lines. Each source has Zoro, Nami and the cards given for
 * it.
 */
function setUp(lines: string[], { backend = [], api = [] }: Partial<typeof world> = {}) {
  // The leader is always the first line, so in the reports entries[0] is Zoro and entries[1] is
  // the first line that the test gave.
  const list = ['1 OP01-001 Zoro', ...lines].join('\n')
  const deck = { id: 'red', deck_name: 'Red', leader_code: 'OP01-001', leader_name: 'Zoro', tags: [], list }
  // Inserts the deck into the empty array, or replaces the one of the test before, so there is
  // exactly one deck.
  STARTER_DECKS.splice(0, 1, { ...deck, format: 'OP' })
  // The given cards stand before the defaults, which lets a test redefine Zoro: the backend mock
  // returns the first match.
  Object.assign(world, { backend: [...backend, ZORO, NAMI], api: [...api, ZORO, NAMI] })
}

const reports = new Map<unknown, unknown>()
/**
 * Pauses end at once, and an audit that has not run in this test has the report null.
 */
const run = { pause: async () => {}, reportOf: (audit: unknown) => reports.get(audit) ?? null } as Run

/** Runs an audit, and returns its report as it comes back from storage. */
async function runAudit<Input, Report>(audit: Audit<unknown, Input, Report>): Promise<Report> {
  // The trip through JSON drops undefined properties and turns dates into strings, so a report
  // that relies on them fails here. The fixed date keeps generatedAt the same in each run.
  const report = JSON.parse(JSON.stringify(audit.build(await audit.load(undefined, run), new Date(0))))
  // Audits that build on an earlier report need this entry, so the order of the runAudit calls
  // within a test matters.
  reports.set(audit, report)
  return report
}

beforeEach(() => {
  const stored = new Map<string, string>()
  // Like the browser's storage, getItem returns null for a missing key. The Map is new for each
  // test, so nothing stored carries over.
  const localStorage = { getItem: (key: string) => stored.get(key) ?? null, setItem: stored.set.bind(stored) }
  // An EventTarget lets code add listeners and dispatch events on window without a DOM.
  vi.stubGlobal('window', Object.assign(new EventTarget(), { localStorage }))
  // Also puts back the answering fetch after the test that goes offline.
  vi.stubGlobal('fetch', answerAsApi)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Without fake timers this fixes only Date, so real timeouts still run.
  vi.setSystemTime(0)
  // Otherwise a lookup could return a card of the test before.
  clearCardDbCache()
  reports.clear()
})
afterAll(() => void vi.useRealTimers())

test('the toasts and files of a deck with one fault of each kind', async () => {
  // Nami is right in both sources. Usopp's code belongs to Chopper, and the backend has Usopp
  // under OP02-011. Sanji's code is known to the API alone, as Robin. The last two codes are in no
  // source.
  setUp(['2 OP01-010 Nami', '9 OP01-011 Usopp', '1 OP01-012 Sanji', '1 OP01-099 Nobody', '1 P-001 Promo'], {
    backend: [card('OP01-011', 'Chopper'), card('OP02-011', 'Usopp')],
    api: [
      card('OP01-011', 'Chopper (Parallel)'),
      card('OP01-011', 'Chopper (011)'),
      card('OP01-012', 'Robin'),
    ],
  })
  // Sets an override against both sources, which agree that this code is Nami.
  saveCardOverride({ code: 'OP01-010', name: 'Buggy', type: 'Leader' })
  const texts: string[] = []
  for (const audit of DECK_AUDITS) {
    const report = await runAudit(audit)
    const { kind, text } = audit.toast(report, run)
    texts.push(`##### ${kind}: ${text}`)
    for (const file of audit.files ?? [])
      texts.push(`=== ${file.name(report)}.${file.extension}`, file.write(report))
    // The screens are not in the snapshot; the test only makes sure that some text is left once
    // the tags are removed.
    const screen = renderToStaticMarkup(createElement(Fragment, null, audit.screen(report)))
    expect(screen.replaceAll(/<[^>]*>/g, ''), audit.title).not.toBe('')
  }
  // One file holds the output of all audits in the order of DECK_AUDITS, so an intended change of
  // a text, or of that order, needs an update of the snapshot.
  await expect(texts.join('\n')).toMatchFileSnapshot('./deck-audits.expected.txt')
})

test('no audit claims a fault of a sound deck', async () => {
  // The label is in capitals and the sources have "Nami", so a difference in case alone must not
  // count as a fault.
  setUp(['1 OP01-010 NAMI'])
  for (const audit of DECK_AUDITS) {
    const report = await runAudit(audit)
    expect(audit.toast(report, run).kind, audit.title).toBe('success')
    const files = audit.files?.map((file) => file.write(report)).join()
    const screen = renderToStaticMarkup(createElement(Fragment, null, audit.screen(report)))
    // These phrases state a fault. For an audit without files the joined text ends in "undefined",
    // which matches none of them.
    expect(screen + files).not.toMatch(/Root cause located|collapsed|contain leader cards|20 conflicting/)
  }
})

test('no audit gives a verdict without a response from every source', async () => {
  // The backend contradicts the label of one line, and lacks the card of the other
  setUp(['1 OP01-099 Nobody', '1 OP01-020 Luffy'], { backend: [card('OP01-020', 'Ace')] })
  // Only the API fails: the backend mocks don't use fetch and go on answering.
  vi.stubGlobal('fetch', () => Promise.reject(new Error('Offline')))
  vi.spyOn(console, 'error').mockImplementation(() => {})
  expect(await runAudit(provenanceAudit)).toMatchObject({
    withExternalData: 0,
    rootCausePrimary: 'indeterminate',
    rootCauseLabel: 'No verdict: not every source answered. Run the audit again.',
  })
  expect(await runAudit(databaseIntegrityAudit)).toMatchObject({
    totalUnresolved: 1,
    rootCauseHypothesis: 'indeterminate',
  })
  // Both lines are flagged for a human to look at, but none is called unresolved while a source is
  // silent. The validation does the same with warnings in place of invalid lines.
  expect(await runAudit(starterRepairAudit)).toMatchObject({ totalUnresolved: 0, totalFlagged: 2 })
  expect(await runAudit(starterValidationAudit)).toMatchObject({ totalInvalid: 0, totalWarning: 2 })
  await runAudit(labelVerificationAudit)
  // A card that was not found is reported missing only after the sources have answered, so the
  // list stays empty here.
  expect(getMissingCardReport()).toEqual([])
  // These audits give up during load instead of building a report from half the data, so they
  // leave no entry in reports.
  for (const audit of [deckInitializationAudit, deckIntegrityAudit, deckLossAudit, deckRealityAudit]) {
    await expect(audit.load(undefined, run)).rejects.toThrow('No answer from external (1 of 1 code).')
  }
  await runAudit(leaderClassificationAudit)
  await runAudit(identityResolutionAudit)
  expect(await runAudit(repairPlanAudit)).toMatchObject({ totalMismatchCodes: 1 })
  // Goes over the audits that did finish: each has to warn in its toast and name the silent
  // source.
  for (const [audit, report] of reports) {
    const { kind, text } = (audit as Audit).toast(report, run)
    expect([kind, text]).toEqual(['warning', expect.stringContaining('No answer from external (')])
  }
})

describe('card identities', () => {
  const named = (name: string) => [card('OP01-020', name)]

  // The label is "D.Luffy" in each case, and the last two columns are the causes from the
  // provenance and the integrity audit. They can differ: for "D. Luffy" with a space, provenance
  // sees no fault while integrity reports C.
  test.each([
    ['both agree against the label', { backend: named('Ace'), api: named('Ace') }, 'A', 'A'],
    ['only the API knows it', { api: named('Ace') }, 'A', 'A'],
    ['only the backend knows it', { backend: named('Ace') }, 'B', 'A'],
    ['the API has another name', { backend: named('D.Luffy'), api: named('Ace') }, 'C', 'C'],
    ['all three differ', { backend: named('Sabo'), api: named('Ace') }, 'C', 'mixed'],
    ['only a space differs', { backend: named('D.Luffy'), api: named('D. Luffy') }, 'none', 'C'],
  ])('root causes when %s', async (_case, sources, ofProvenance, ofIntegrity) => {
    setUp(['1 OP01-020 D.Luffy'], sources)
    expect((await runAudit(provenanceAudit)).rootCausePrimary).toBe(ofProvenance)
    expect((await runAudit(databaseIntegrityAudit)).rootCauseHypothesis).toBe(ofIntegrity)
  })

  test('the stored report contains each result of a source once, and is restored completely', async () => {
    setUp(['4 OP01-020 Luffy', '4 OP01-010 Nami'], { backend: named('Ace') })
    const report = await runAudit(identityResolutionAudit)
    const store = reportStore(identityResolutionAudit.storage!)
    expect(store.tryWrite(report)).toBe(true)
    expect(store.read()).toEqual(report)
    const text = window.localStorage.getItem(identityResolutionAudit.storage!.key)
    // The deck has three codes, Zoro, Luffy and Nami, and the backend knows each of them. Three
    // matches mean that the sentence is stored once per code, although read() returns the full
    // report.
    expect(text?.match(/Backend card DB returned a record/g)).toHaveLength(3)
  })

  test('a code on two lines is blamed on the parser, which merges them', async () => {
    // Nami stands before and after Ace. Merging her lines leaves fewer entries than source lines,
    // and the audit must name the parser as the first place where the codes differ.
    setUp(['1 OP01-010 Nami', '1 OP01-020 Ace', '1 OP01-010 Nami'], { backend: named('Ace') })
    const { topMismatches } = await runAudit(identityResolutionAudit)
    expect(topMismatches.map((entry) => entry.firstIncorrectAppearance.why)).toEqual([
      'parseDeckList() changed the source code from OP01-020 to OP01-010.',
      'parseDeckList() changed the source code from OP01-010 to OP01-020.',
    ])
  })

  // The label is Luffy throughout. The wrong name Ace comes from an override, from the API alone
  // or from the backend alone, and each origin leads to another repair.
  test.each([
    ['OP01-020', {}, 'Fix 1 bad override row'],
    [null, { api: named('Ace') }, 'Rewrite 1 deck label in src/data/starter-decks/index'],
    [null, { backend: named('Ace') }, 'Mixed repair — 1 codes across multiple sources'],
  ])('the repair plan needs no earlier audit (%#)', async (overridden, sources, title) => {
    setUp(['2 OP01-020 Luffy'], sources)
    if (overridden) saveCardOverride({ code: overridden, name: 'Ace' })
    // Two copies are affected because the line asks for two of the card.
    expect(await runAudit(repairPlanAudit)).toMatchObject({
      totalCopiesAffected: 2,
      recommendation: { title },
    })
    // The repair plan ran without an identity report, but the evidence audit insists on one and
    // rejects.
    await expect(runAudit(evidenceAudit)).rejects.toThrow("Run 'Audit Card Identity Resolution' first")
  })
})

describe('starter lines', () => {
  // The backend has OP01-031 as the leader Vinsmoke. The first line finds that card under another
  // name, cause A; the second lacks the hyphen and finds nothing, cause B.
  test.each([
    ['4 OP01-031 Sanji', 'A', '(e.g. "Vinsmoke"=OP01-031 leader)'],
    ['4 OP01031 Sanji', 'B', '1 suspicious entries were NOT found'],
  ])('the suspicious line "%s" has root cause %s', async (line, rootCause, summary) => {
    setUp([line], { backend: [card('OP01-031', 'Vinsmoke', { type: 'LEADER' })] })
    expect(await runAudit(sourceMappingAudit)).toMatchObject({
      rootCause,
      summary: expect.stringContaining(summary),
    })
  })

  // OP01-010 is Nami, so the label Ace needs another code. High takes the exact name in the deck's
  // red over a blue one listed earlier. Medium shows that an exact name in the wrong color beats
  // the red "Ace Jr". Low has only that partial name, and a leader is not suggested at all.
  test.each([
    ['high', 'OP02-002', [card('OP02-001', 'Ace', { color: 'Blue' }), card('OP02-002', 'Ace')]],
    ['medium', 'OP02-002', [card('OP02-001', 'Ace Jr'), card('OP02-002', 'Ace', { color: 'Blue' })]],
    ['low', 'OP02-001', [card('OP02-001', 'Ace Jr')]],
    ['none', null, [card('OP02-001', 'Ace', { type: 'Leader' })]],
  ])('a replacement of confidence %s', async (confidence, suggestedCode, backend) => {
    setUp(['1 OP01-010 Ace'], { backend })
    const { decks } = await runAudit(starterRepairAudit)
    expect(decks[0]?.entries[1]).toMatchObject({ flag: 'name_mismatch', confidence, suggestedCode })
  })

  test("the repair report lists only a line's first problem, the validation all of them", async () => {
    // Both lines have two faults. Zoro's code is now the character Ace, so its name and its type
    // are wrong; Luffy's code is a leader named Ace in the main deck.
    setUp(['1 OP01-020 Luffy'], {
      backend: [card('OP01-001', 'Ace'), card('OP01-020', 'Ace', { type: 'LEADER' })],
    })
    const [repairs, grades] = [await runAudit(starterRepairAudit), await runAudit(starterValidationAudit)]
    expect(repairs.decks[0]?.entries.map(({ flag }) => flag)).toEqual([
      'leader_slot_mismatch',
      'leader_in_main',
    ])
    expect(grades.decks[0]?.entries.map(({ score }) => score)).toEqual([10, 0])
    // The repair report spent its one flag per line on the leader problems, so it counts no wrong
    // names. The validation counts both.
    expect([repairs.totalNameMismatch, grades.totalNameMismatch]).toEqual([0, 2])
  })
})

describe('loading', () => {
  // The last two columns are the Life cards dealt by the estimate and those in a real game.
  // Without a leader the estimate still deals 4, but no game starts, so the game has 0.
  test.each([
    ['a leader of 5000', {}, 4, 4],
    ['a leader of 6000', { power: 6000 }, 5, 5],
    ['no leader, and so no game', { type: 'CHARACTER' }, 4, 0],
  ])('the number of Life cards with %s', async (_case, changes, dealt, inGame) => {
    // Five names with four copies each give 20 cards, with the codes OP01-020 to OP01-024.
    const crew = ['A', 'B', 'C', 'D', 'E'].map((name, place) => card(`OP01-02${place}`, name))
    setUp(
      crew.map(({ code, name }) => `4 ${code} ${name}`),
      { backend: [{ ...ZORO, ...changes }, ...crew] },
    )
    expect((await runAudit(deckRealityAudit)).decks[0]?.life).toHaveLength(dealt)
    expect((await runAudit(deckInitializationAudit)).rows[0]).toMatchObject({
      estimatedLife: dealt,
      missingPhysicalCopies: 15,
      accounting: { life: inGame },
    })
  })

  test('lost copies are summed by reason, the most first', async () => {
    // The leader is listed first with one copy, the DON card second with two. The expected text
    // names DON first, so the order follows the copies lost and not the deck list.
    setUp(['1 OP01-020 Ace', '2 OP01-021 Don'], {
      backend: [card('OP01-020', 'Ace', { type: 'LEADER' }), card('OP01-021', 'Don', { type: 'DON' })],
    })
    expect((await runAudit(deckLossAudit)).rows[0]?.overallRootCause).toMatch(
      /: DON entry excluded by buildSide\(\) \(2\); extra leader copy discarded by buildSide\(\) \(1\)$/,
    )
  })
})
