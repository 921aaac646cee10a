import { randomUUID } from 'node:crypto'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import type { Caller } from '@/lib/backend/caller'
import { detectBorders } from '@/lib/collector/pregrade/ai/ai-requests.server'
import { perEdge } from '@/lib/collector/pregrade/borders/centering'
import { analyzeInputSchema, feedbackInputSchema } from '@/lib/collector/pregrade/pregrade-schema'
import { consumeScan, readUsage } from '@/lib/collector/pregrade/scans/allowance.server'
import {
  readFeedback,
  refineCentering,
  reviewScan,
  storeFeedback,
} from '@/lib/collector/pregrade/scans/calibration.server'
import { readHistory, removeScan } from '@/lib/collector/pregrade/scans/history.server'
import { runScan } from '@/lib/collector/pregrade/scans/run-scan.server'
import { startAiGateway } from '../../ai-gateway.ts'
import { openMarketplace } from '../../marketplace.ts'

const [market, gateway] = await Promise.all([openMarketplace(), startAiGateway()])
afterAll(() => Promise.all([market.stop(), gateway.close()]))

const logged: unknown[][] = []
for (const level of ['info', 'warn', 'error'] as const) {
  vi.spyOn(console, level).mockImplementation((...line) => void logged.push(line))
}
beforeEach(() => {
  vi.stubEnv('AI_GATEWAY_URL', gateway.url)
  vi.stubEnv('BRENVIK_API_KEY', 'the-key')
  gateway.requests.length = 0
  logged.length = 0
})

async function addCaller(staffRole?: 'admin' | 'moderator'): Promise<Caller> {
  const { id } = await market.createUser({ staffRole })
  return { userId: id, supabase: market.clientFor(id) }
}

const photo = (name: string) => `data:image/jpeg;base64,SECRETPHOTO${name}`
const guides = { outer: perEdge(() => 0.05), inner: perEdge(() => 0.1) }
const card = { x: 0.05, y: 0.05, w: 0.9, h: 0.9 }
const PHOTOS = { frontDataUrl: photo('front'), backDataUrl: photo('back') }
const CONFIRMED = {
  confirmedGuides: { front: guides, back: guides },
  detectedCardBounds: { frontBox: card, backBox: card },
}
const VERDICT = { overallRisk: 'High Grade Risk', surface: 'Concern', issues: ['A dent'] }

const scan = (caller: Caller, input = {}) =>
  runScan(analyzeInputSchema.parse({ ...PHOTOS, ...CONFIRMED, ...input }), caller)
const sentTexts = (request: number) =>
  gateway.requests[request]!.body.messages[1].content.flatMap(({ text }) => text ?? [])

test('a scan that is retried after a lost response counts once, and keeps its result', async () => {
  const caller = await addCaller()
  const id = randomUUID()
  gateway.reply(VERDICT)
  const first = await scan(caller, { id })
  const moved = { ...guides, inner: { ...guides.inner, l: 0.2 } }
  const second = await scan(caller, { id, confirmedGuides: { front: moved, back: guides } })
  expect(second).toMatchObject({ scanConsumed: true, usage: { used: 1 }, isEarlier: true })
  expect(second.analysis.centeringGuides).toEqual(first.analysis.centeringGuides)
  expect(gateway.requests).toHaveLength(1)
})

test('only a usable result spends a scan, deleting gives none back, and the month starts anew', async () => {
  const caller = await addCaller('moderator')
  for (let count = 0; count < 4; count++) await consumeScan(caller)
  gateway.reply({ ...VERDICT, photoQuality: 'Needs Better Photo' })
  expect(await scan(caller)).toMatchObject({ scanConsumed: false, usage: { used: 4, remaining: 1 } })
  gateway.reply(`Here you are: ${JSON.stringify(VERDICT)}.`)
  expect(await scan(caller, { thumbDataUrl: photo('thumb') })).toMatchObject({
    scanConsumed: true,
    usage: { remaining: 0 },
  })

  const [newest, older] = await readHistory(caller)
  expect(newest).toMatchObject({
    scanType: 'free',
    overallRisk: 'High Grade Risk',
    issueCount: 1,
    thumbnail: photo('thumb'),
  })
  expect(newest?.analysis?.centeringGuides.back.active?.inner.l).toBeCloseTo(0.0556, 4)
  expect(older).toMatchObject({ analysis: null, overallRisk: null, issueCount: 0, tier: 'basic' })
  expect(
    await market.asOwner('select side from pregrade_centering_calibration where scan_id = $1', [newest!.id]),
  ).toHaveLength(2)

  await removeScan(newest!.id, caller)
  expect(await readHistory(caller)).toHaveLength(4)
  vi.stubEnv('BRENVIK_API_KEY', '')
  await expect(scan(caller)).rejects.toThrow(/^MONTHLY_LIMIT_REACHED$/)
  const { resetsAt } = await readUsage(caller)
  expect((await readUsage(caller, new Date(Date.parse(resetsAt) - 1))).used).toBe(5)
  expect((await readUsage(caller, new Date(resetsAt))).used).toBe(0)
})

test("a scan counts even if the client claims that it hardly recognised the card's edges", async () => {
  gateway.reply({ ...VERDICT, cardDetection: { boundaryConfidence: 'high' } })
  const detectedCardBounds = { frontBox: card, backBox: card, boundaryConfidence: 'low' }
  expect(await scan(await addCaller(), { confirmedGuides: undefined, detectedCardBounds })).toMatchObject({
    scanConsumed: true,
    analysis: { needsBetterPhotos: false },
  })
})

test('twenty scans at the same time ask the AI no more often than there are scans left', async () => {
  const caller = await addCaller()
  await consumeScan(caller)
  for (let left = 4; left > 0; left--) gateway.reply(VERDICT)
  const results = await Promise.allSettled(Array.from({ length: 20 }, () => scan(caller)))
  const refusals = results.flatMap((result) => (result.status === 'rejected' ? result.reason.message : []))
  expect(refusals).toEqual(Array(16).fill('MONTHLY_LIMIT_REACHED'))
  expect(gateway.requests).toHaveLength(4)
  expect((await readUsage(caller)).used).toBe(5)
})

test('the AI is asked 60 times an hour at most, and never for a suspended member', async () => {
  const [busy, suspended, admin] = [await addCaller(), await addCaller(), await addCaller('admin')]
  await market.asOwner('update profiles set banned = true where id = $1', [suspended.userId])
  await market.asOwner(
    `insert into pregrade_calls (user_id, is_running_scan)
     select unnest($1::uuid[]), false from generate_series(1, 60)`,
    [`{${busy.userId}, ${admin.userId}}`],
  )
  for (const [caller, message] of [
    [busy, 'You have scanned a lot of cards in the last hour. Please try again later.'],
    [suspended, "Your account is suspended, so you can't do this."],
  ] as const) {
    await expect(scan(caller)).rejects.toThrow(message)
    await expect(detectBorders(PHOTOS, caller)).rejects.toThrow(message)
  }
  expect(gateway.requests).toEqual([])
  gateway.reply({})
  await detectBorders(PHOTOS, admin)
})

test.each([
  [429, 'decode', /^AI is busy/],
  [402, '', /^AI credits exhausted/],
  [400, `Invalid image ${photo('front')}`, /^We had trouble processing/],
  [400, 'Unable to process input image.', /^We had trouble processing/],
  [500, 'the-key is wrong', /^We couldn't complete the scan/],
  [200, '{"error": {"code": 429}}', /^AI is busy/],
  [200, '<html>', /^AI is unavailable/],
])('the AI response %i %s costs no scan and reveals no photo or key', async (status, body, message) => {
  const caller = await addCaller()
  for (const request of [() => detectBorders(PHOTOS, caller), () => scan(caller)]) {
    gateway.answer(status, body)
    await expect(request()).rejects.toThrow(message)
  }
  expect(gateway.requests).toHaveLength(2)
  expect((await readUsage(caller)).used).toBe(0)
  expect(JSON.stringify(logged)).not.toMatch(/SECRETPHOTO|the-key/)
})

test.each([
  ['I cannot help.', '[pregrade] invalid_ai_payload'],
  ['{ half }', '[pregrade] invalid_ai_payload_recovery_failed'],
  ['{"summary": "Nice", "surface": "fine"}', '[pregrade] ai_answer_without_ratings'],
])('the AI reply %s is not accepted as a result', async (reply, line) => {
  const caller = await addCaller()
  gateway.reply(reply)
  await expect(scan(caller)).rejects.toThrow("We couldn't complete the scan right now. Please try again.")
  expect(await readHistory(caller)).toEqual([])
  expect(logged.map(([text]) => text)).toContain(line)
})

test('close-ups go out in order, and once more without them when one cannot be decoded', async () => {
  const caller = await addCaller()
  const advanced = { surface: [photo('s')], backBR: photo('br'), frontTL: photo('tl'), edges: [photo('e')] }
  gateway.answer(400, 'Source image could not be decoded')
  gateway.reply(VERDICT)
  const { analysis } = await scan(caller, { advanced, confirmedGuides: { front: guides } })

  const [instruction, ...labels] = sentTexts(0)
  expect(labels).toEqual([
    'FULL FRONT (required full-card photo)',
    'FULL BACK (required full-card photo)',
    'CORNER CLOSEUP — front top-left',
    'CORNER CLOSEUP — back bottom-right',
    'EDGE CLOSEUP — partial-card image #1',
    'SURFACE CLOSEUP — partial-card image #1',
  ])
  const borders =
    '- FRONT: outer{t:0.050,r:0.050,b:0.050,l:0.050} inner{t:0.100,r:0.100,b:0.100,l:0.100}\n- BACK:  not provided'
  expect(instruction).toContain('- CORNER CLOSEUP — back bottom-right')
  expect(sentTexts(1)).toEqual([expect.stringContaining(borders), ...labels.slice(0, 2)])
  expect(sentTexts(1)[0]).not.toContain('CORNER CLOSEUP')
  expect(analysis.processingWarnings).toContain(
    'Some advanced image analysis features were unavailable for this scan.',
  )

  gateway.answer(400, 'decode')
  gateway.answer(429, '')
  await expect(scan(caller, { advanced })).rejects.toThrow("We couldn't complete the scan")
})

test("an admin's scan is stored with its photos, listed without them, and takes feedback", async () => {
  const admin = await addCaller('admin')
  gateway.reply({ ...VERDICT, photoQuality: 'Needs Better Photo' })
  expect(await scan(admin)).toMatchObject({ scanConsumed: false, usage: { used: 0, remaining: Infinity } })
  const history = await readHistory(admin)
  const scanId = history[0]!.id
  expect(JSON.stringify(history)).not.toContain('SECRETPHOTO')
  expect(
    await market.asOwner('select scan_type, metadata from pregrade_scans where id = $1', [scanId]),
  ).toMatchObject([
    { scan_type: 'admin', metadata: { calibration: { backFullDataUrl: photo('back'), advanced: null } } },
  ])

  const feedback = feedbackInputSchema.parse({ scanId, accuracy: 'too_strict', notes: ' ' })
  await storeFeedback(feedback, admin)
  await storeFeedback({ ...feedback, missedFlags: ['edge_wear'] }, admin)
  expect(await readFeedback(scanId, admin)).toMatchObject([
    { missedFlags: ['edge_wear'] },
    { missedFlags: [], notes: null },
  ])
  await reviewScan({ scanId, status: 'ground_truth' }, admin)
  expect(await readHistory(admin)).toMatchObject([{ reviewStatus: 'ground_truth', reviewedBy: admin.userId }])
  await reviewScan({ scanId, status: null }, admin)
  expect(await readHistory(admin)).toMatchObject([{ reviewStatus: null, reviewedBy: null, reviewedAt: null }])

  const moderator = await addCaller('moderator')
  await expect(storeFeedback(feedback, moderator)).rejects.toThrow(
    'Calibration feedback is restricted to staff.',
  )
  await expect(readFeedback(scanId, moderator)).rejects.toThrow('Calibration data is restricted to staff.')
  await expect(reviewScan({ scanId, status: null }, moderator)).rejects.toThrow(
    'Ground-truth review is restricted to staff.',
  )
})

test('a later refinement shows in the history, clamped', async () => {
  const caller = await addCaller()
  gateway.reply({ ...VERDICT, cardDetection: { boundaryConfidence: 'high' } })
  await scan(caller, { confirmedGuides: undefined })
  const scanId = (await readHistory(caller))[0]!.id
  const refinement = {
    scanId,
    side: 'front',
    guides: { ...guides, inner: { ...guides.inner, l: 0 } },
  } as const
  expect((await refineCentering(refinement, caller)).metrics.lr).toEqual({ left: 2, right: 98 })
  expect((await readHistory(caller))[0]?.analysis?.centeringGuides).toMatchObject({
    front: { source: 'manual' },
    back: { source: 'none' },
  })
  await expect(refineCentering(refinement, await addCaller('admin'))).rejects.toThrow('Scan not found.')
})
