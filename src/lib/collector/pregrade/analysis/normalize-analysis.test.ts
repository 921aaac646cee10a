/*
 * Runs `normalizeAnalysis` from end to end on small variations of a clean answer. The cases cover
 * ratings lowered by the answer's own text, a failed or confirmed detection, the treatment of
 * whitening and the limits on findings. Expectations go through `toMatchObject`, which ignores
 * unlisted fields but compares array lengths, so an empty `annotations` list asserts that the
 * finding was dropped.
 */
import { describe, expect, test, vi } from 'vitest'
import { defaultGuides, perEdge } from '../borders/centering'
import { checkBoundary, normalizeAnalysis } from './normalize-analysis'
import { DOUBTFUL_WHITENING_LABEL } from './whitening'

const box = (x: number, y: number, w: number, h: number) => ({ x, y, w, h })
const bounds = { frontBox: box(0, 0, 1, 1), backBox: box(0, 0, 1, 1) }
/**
 * Borders count as confirmed when both sides have refined guides and a box, so removing one of the
 * four changes the path taken.
 */
const CONFIRMED = { refined: { front: defaultGuides(), back: defaultGuides() }, detectedBounds: bounds }
const CLEAN = {
  cardDetection: { ok: true, ...bounds },
  centering: 'Good',
  corners: 'Good',
  edges: 'Good',
  surface: 'Good',
  overallRisk: 'Low Grade Risk',
}
/**
 * The merge is shallow: a `cardDetection` in the answer replaces the clean one entirely, boxes
 * included.
 */
const read = (answer: object, options = {}) => normalizeAnalysis({ ...CLEAN, ...answer }, options)

vi.spyOn(console, 'info').mockImplementation(() => {})

// "good" in lower case is no valid rating, so it becomes "Needs Review", which the text no longer
// changes. "Guaranteed gem mint" survives on a flawless card and is toned down once edges are a
// concern. In the last row the emoji takes two UTF-16 units, 800 and 801, so a plain cut at 800
// would leave half a character.
test.each([
  [{ summary: 'No obvious dents.' }, { surface: 'Concern', overallRisk: 'Medium Grade Risk' }],
  [{ summary: 'Slightly off-center.' }, { centering: 'Needs Review', overallRisk: 'Medium Grade Risk' }],
  [
    { issues: [3, 'Corner wear', 'Edge nick'] },
    { corners: 'Concern', edges: 'Concern', overallRisk: 'High Grade Risk' },
  ],
  [{ summary: 'Scratched.', surface: 'good' }, { surface: 'Needs Review' }],
  [{ photoQuality: 'Needs Better Photo' }, { overallRisk: 'Medium Grade Risk', needsBetterPhotos: true }],
  [{ summary: 'Guaranteed gem mint' }, { summary: 'Guaranteed gem mint', overallRisk: 'Low Grade Risk' }],
  [
    { summary: 'Guaranteed gemmint, PSA10 candidate', edges: 'Concern' },
    { summary: 'suggest possible grading concerns, manual inspection recommended' },
  ],
  [{ summary: `${'a'.repeat(799)}🙂` }, { summary: 'a'.repeat(799) }],
])('analysis %# is graded no better than its own text suggests', (answer, expected) => {
  expect(read(answer)).toMatchObject(expected)
})

describe('the detection', () => {
  const twoCards = { cardDetection: { ok: false, frontCardCount: 2 }, annotations: [{ type: 'dent' }] }

  test('leaves no verdict if it fails', () => {
    // The bounds supply boxes but no refined guides, so the count of two stands and the detection
    // stays failed.
    expect(read(twoCards, { detectedBounds: bounds })).toMatchObject({
      surface: 'Needs Review',
      overallRisk: 'Medium Grade Risk',
      issues: [expect.stringMatching(/^Multiple cards/)],
      suggestions: [expect.stringMatching(/^Place the card flat/)],
      annotations: [],
      debugGeometry: null,
      needsBetterPhotos: true,
    })
  })

  test('is overridden by confirmed borders, which also drop complaints about the crop', () => {
    const complaints = {
      summary: 'The card is cropped.',
      issues: ['Incomplete card', 'Dull'],
      photoQuality: 'Needs Better Photo',
    }
    // Confirmation sets the card count to 1. The summary blames the crop, which resets the photo
    // quality and overrides the explicit `needsBetterPhotos: true`.
    expect(read({ ...twoCards, ...complaints, needsBetterPhotos: true }, CONFIRMED)).toMatchObject({
      cardDetection: { ok: true, reason: null, boundaryConfidence: 'high' },
      summary: 'Analysis complete.',
      issues: ['Dull'],
      needsBetterPhotos: false,
    })
    // "Blurry." is no crop complaint, so the poor photo quality stands although the issue about
    // the incomplete card is removed.
    expect(read({ ...complaints, summary: 'Blurry.' }, CONFIRMED).needsBetterPhotos).toBe(true)
  })

  test('asks for better photos if it only guessed the edges', () => {
    // These bounds have no boxes, so the AI's boxes stay in use and just the confidence changes.
    const guessed = read({ suggestions: ['Sleeve it.'] }, { detectedBounds: { boundaryConfidence: 'low' } })
    expect(checkBoundary(guessed)).toMatchObject({
      analysis: { needsBetterPhotos: true, suggestions: [expect.stringMatching(/^Retake/), 'Sleeve it.'] },
      warnings: [expect.stringMatching(/^Card boundaries/)],
    })
  })
})

describe('annotations', () => {
  const onEdge = box(0.01, 0.3, 0.05, 0.1)
  // Medium confidence is the default here; a case's own fields override it.
  const whitening = (fields: object) => ({
    annotations: [{ type: 'whitening', confidence: 'medium', ...fields }],
  })
  const doubtful = { confidence: 'low', box: null }

  // Columns after the name: the finding's fields, the expected annotations, then the corner and
  // edge ratings. Whitening in no named place lowers the edges. "Whitening" with a capital is an
  // unknown type and becomes "other", while the confidence 1 falls back to low, which removes the
  // box.
  test.each([
    [
      'chipped on an edge',
      { box: onEdge, region: 'left edge', detail: 'paint chipping' },
      [{ confidence: 'high' }],
      'Good',
      'Concern',
    ],
    ['in no named place', { box: onEdge }, [{ confidence: 'medium' }], 'Good', 'Concern'],
    ['in the middle', { box: box(0.4, 0.4, 0.2, 0.2) }, [], 'Good', 'Good'],
    ['just touching the band', { box: box(0.12, 0.3, 0.1, 0.2) }, [], 'Good', 'Good'],
    [
      'that shines',
      { box: box(0.05, 0.5, 0.05, 0.05), region: 'artwork highlight' },
      [{ ...doubtful, label: DOUBTFUL_WHITENING_LABEL }],
      'Good',
      'Good',
    ],
    [
      'already hedged',
      { label: 'Likely printed' },
      [{ ...doubtful, label: 'Likely printed' }],
      'Good',
      'Good',
    ],
    [
      'on a close-up',
      { side: 'back', region: 'top-left corner' },
      [{ source: 'closeup' }],
      'Concern',
      'Good',
    ],
    [
      'with a box from a close-up',
      { source: 'closeup', box: onEdge, region: 'border' },
      [{ box: null }],
      'Good',
      'Concern',
    ],
    [
      'of another spelling',
      { type: 'Whitening', box: onEdge, confidence: 1 },
      [{ ...doubtful, type: 'other' }],
      'Good',
      'Good',
    ],
  ])('whitening %s', (_, fields, annotations, corners, edges) => {
    // Close-ups exist for the back alone, so the back finding without a box is the one inferred to
    // be a close-up.
    expect(read(whitening(fields), { closeupSides: { front: false, back: true } })).toMatchObject({
      annotations,
      corners,
      edges,
    })
  })

  test('a close-up finding that gains confidence counts only when it is normalized again', () => {
    // Credibility is judged on the incoming low confidence, before it is raised to medium. The
    // second pass reads medium from the start and therefore lowers the corners.
    const first = read(whitening({ source: 'closeup', confidence: 'low', region: 'back corner' }))
    expect(first).toMatchObject({ corners: 'Good', annotations: [{ confidence: 'medium' }] })
    expect(normalizeAnalysis(first).corners).toBe('Concern')
  })

  test('eight are examined and six kept', () => {
    const dents = Array(10).fill({ type: 'dent' })
    expect(read({ annotations: dents }).annotations).toHaveLength(6)
    // The seven nulls use up seven of the eight examined places, so one dent is reached.
    expect(read({ annotations: [...Array(7).fill(null), ...dents] }).annotations).toHaveLength(1)
  })
})

test('border lines that differ from the confirmed ones are logged, and returned as sent', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  expect(read({}, CONFIRMED).debugGeometry?.front?.guideDelta?.max).toBe(0)
  // Must precede the drifting case, because the spy accumulates calls.
  expect(warn).not.toHaveBeenCalled()

  // Calibrated guides take precedence over the refined ones. They differ enough to trigger the
  // warning, yet come back unchanged.
  const front = { outer: perEdge(() => 0), inner: perEdge(() => 0.058) }
  expect(read({}, { ...CONFIRMED, calibrated: { front } }).debugGeometry?.front?.normalizedGuides).toEqual(
    front,
  )
  expect(warn).toHaveBeenCalledWith('[pregrade] immutable_geometry_drift', expect.anything())
})
