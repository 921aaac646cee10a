/*
 * Builds the messages that go with the photos. Each photo is paired with a label, and the labels
 * are the model's only means to tell full photos from close-ups. The same lists feed the request,
 * the log and the close-up section of the prompt, so their labels agree.
 */
import type { PromptPart } from '@/lib/providers/ai-gateway/ai-gateway.server'
import { type CenteringGuides, EDGES, type Insets } from '../borders/centering'
import { ADVANCED_SLOTS, CARD_SIDES, perSide } from '../card-sides'
import type { AnalyzeInput, DetectInput } from '../pregrade-schema'
import { DETECT_INSTRUCTION, describeCloseups, describeConfirmedBorders, USER_INSTRUCTION } from './prompts'

type LabeledImage = { label: string; url: string }

const listFullPhotos = (input: DetectInput): LabeledImage[] => [
  { label: 'FULL FRONT (required full-card photo)', url: input.frontDataUrl },
  { label: 'FULL BACK (required full-card photo)', url: input.backDataUrl },
]

/**
 * Follows the order of ADVANCED_SLOTS and skips slots without a photo.
 */
const listCorners = ({ advanced }: AnalyzeInput): LabeledImage[] =>
  ADVANCED_SLOTS.flatMap(({ key, side, corner }) => {
    const url = advanced?.[key]
    return url ? [{ label: `CORNER CLOSEUP — ${side} ${corner.toLowerCase()}`, url }] : []
  })

/**
 * Numbers start at 1, so the second edge photo is "EDGE CLOSEUP — partial-card image #2". A
 * missing list gives no images.
 */
const listParts = (kind: string, urls: string[] = []): LabeledImage[] =>
  urls.map((url, at) => ({ label: `${kind} CLOSEUP — partial-card image #${at + 1}`, url }))

export const listCloseups = (input: AnalyzeInput): LabeledImage[] => [
  ...listCorners(input),
  ...listParts('EDGE', input.advanced?.edges),
  ...listParts('SURFACE', input.advanced?.surface),
]

/**
 * The full photos must stay first, front before back, because USER_INSTRUCTION tells the model so.
 */
export const collectLabeledImages = (input: AnalyzeInput) => [
  ...listFullPhotos(input),
  ...listCloseups(input),
]

/** Returns which sides have corner close-ups. Edge and surface photos do not count. */
export const closeupSidesFromInput = ({ advanced }: AnalyzeInput) =>
  perSide((side) => ADVANCED_SLOTS.some((slot) => slot.side === side && advanced?.[slot.key]))

export const buildDetectionContent = (input: DetectInput) =>
  toParts(DETECT_INSTRUCTION, listFullPhotos(input))

export function buildAiContent(input: AnalyzeInput): PromptPart[] {
  const sections = [USER_INSTRUCTION]
  const corners = listCorners(input)
  // Only corners are listed, since the section's text speaks of corners alone.
  if (corners.length > 0) sections.push(describeCloseups(corners.map(({ label }) => label)))
  // Without guides for either side the section is left out, and the model detects the borders
  // itself.
  if (CARD_SIDES.some((side) => input.calibratedGuides?.[side] || input.confirmedGuides?.[side])) {
    const guides = input.calibratedGuides ?? input.confirmedGuides
    sections.push(describeConfirmedBorders(formatPair(guides?.front), formatPair(guides?.back)))
  }
  return toParts(sections.join('\n\n'), collectLabeledImages(input))
}

/**
 * Writes fixed decimals, so 0.04 becomes 0.040. A side without guides is named as "not provided"
 * instead of being dropped.
 */
function formatPair(guides: CenteringGuides | null | undefined): string {
  const format = (insets: Insets) => EDGES.map((edge) => `${edge}:${insets[edge].toFixed(3)}`).join(',')
  return guides ? `outer{${format(guides.outer)}} inner{${format(guides.inner)}}` : 'not provided'
}

/**
 * Each label comes directly before its image: two photos give five parts, namely the instruction
 * and two pairs.
 */
function toParts(instruction: string, images: LabeledImage[]): PromptPart[] {
  return [
    { type: 'text', text: instruction },
    ...images.flatMap(({ label, url }): PromptPart[] => [
      { type: 'text', text: label },
      { type: 'image_url', image_url: { url } },
    ]),
  ]
}
