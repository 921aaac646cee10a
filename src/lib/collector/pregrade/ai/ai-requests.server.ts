/*
 * Sends card photos to the AI gateway, once to find borders and once to rate the card, and turns
 * each failure into a message fit for the user. Both requests go through ask, and a thrown error
 * is handled apart from an answer whose ok is false. Details go to the log in shortened form. Only
 * the analysis has a second attempt, without close-ups.
 */
import type { Caller } from '@/lib/backend/caller'
import { messageOf } from '@/lib/base/message-of'
import {
  askGateway,
  type GatewayResponse,
  type PromptPart,
  readGatewaySettings,
  type UnreadableReply,
} from '@/lib/providers/ai-gateway/ai-gateway.server'
import type { JsonRecord } from '@/lib/providers/lenient-readers'
import { hasRatings } from '../analysis/normalize-analysis'
import { type BorderDetection, normalizeBorderDetection } from '../borders/detection'
import { USER_ANALYSIS_RETRY_MESSAGE, USER_IMAGE_PROCESSING_MESSAGE } from '../failure-messages'
import type { AnalyzeInput, DetectInput } from '../pregrade-schema'
import {
  buildAiContent,
  buildDetectionContent,
  closeupSidesFromInput,
  collectLabeledImages,
  listCloseups,
} from './messages'
import { DETECT_SYSTEM_PROMPT, SYSTEM_PROMPT } from './prompts'

const UNAVAILABLE = 'AI is unavailable right now. Please try again in a moment.'
const ADVANCED_ANALYSIS_WARNING = 'Some advanced image analysis features were unavailable for this scan.'

/**
 * Finds the card's borders in both photos. This doesn't use up a scan, but counts towards the hourly limit.
 */
export async function detectBorders(input: DetectInput, { supabase }: Caller): Promise<BorderDetection> {
  // Comes before the gateway is asked, so a refused call costs no AI request, and a call counts
  // even if the AI then fails.
  await supabase.rpc('start_pregrade_call', { is_scan: false }).throwOnError()
  readGatewaySettings()
  // This catches only requests that throw. An error status arrives as an answer with ok false and
  // is handled below.
  const answer = await ask(DETECT_SYSTEM_PROMPT, buildDetectionContent(input)).catch((error) => {
    console.error('[pregrade] detect_borders_failed', { error: messageOf(error) })
    throw new Error(UNAVAILABLE)
  })
  refuseWhenOverdrawn(answer)
  if (answer.ok) return normalizeBorderDetection(answer.raw)
  console.error('[pregrade] detect_borders_gateway_error', {
    status: answer.status,
    preview: preview(answer.text),
  })
  throw explainFailure(answer.text)
}

/** Returns the AI's analysis of the card unchanged. Throws if it contains no rating. */
export async function requestAnalysis(input: AnalyzeInput): Promise<{ raw: JsonRecord; warnings: string[] }> {
  readGatewaySettings()
  // Labels are logged instead of URLs, because the URLs contain the photos themselves.
  const labels = collectLabeledImages(input).map(({ label }) => label)
  const advancedInputCount = listCloseups(input).length
  const hasCloseups = advancedInputCount > 0
  const closeupSides = closeupSidesFromInput(input)
  console.info('[pregrade] images_sent_to_ai', { total: labels.length, labels, closeupSides, hasCloseups })

  const first = await ask(SYSTEM_PROMPT, buildAiContent(input)).catch((error) => {
    console.error('[pregrade] ai_gateway_request_failed', {
      error: messageOf(error),
      advancedInputs: hasCloseups,
    })
    throw new Error(UNAVAILABLE)
  })
  // Has to precede the retry, so that a busy gateway or spent credits don't trigger another
  // request.
  refuseWhenOverdrawn(first)

  // Close-ups are optional, so one that can't be processed shouldn't cost the user the whole
  // analysis. Without close-ups a second request would be identical, so there is none.
  const retries = !first.ok && hasCloseups && isImageProcessingFailure(first.text)
  if (retries) {
    const errorPreview = preview(first.text, 200)
    console.warn('[pregrade] advanced_inputs_retrying_basic', {
      status: first.status,
      advancedInputCount,
      errorPreview,
    })
  }
  const answer = retries ? await askWithoutCloseups(input) : first
  if (!answer.ok) {
    const errorPreview = preview(answer.text)
    console.error('[pregrade] ai_gateway_error', {
      status: answer.status,
      advancedInputs: hasCloseups,
      errorPreview,
    })
    throw explainFailure(answer.text)
  }
  // A readable reply may still lack ratings. Only its keys are logged, which is enough to see what
  // came back.
  if (!hasRatings(answer.raw)) {
    console.error('[pregrade] ai_answer_without_ratings', { keys: Object.keys(answer.raw) })
    throw new Error(USER_ANALYSIS_RETRY_MESSAGE)
  }
  // The warning tells the user that the ratings rest on the two full photos alone.
  return { raw: answer.raw, warnings: retries ? [ADVANCED_ANALYSIS_WARNING] : [] }
}

/**
 * Clearing advanced drops corner, edge and surface photos together, while the full photos and
 * border guides stay. The text is rebuilt too, so it no longer announces close-ups. If this
 * request throws, the user is told about the images, since they caused the retry.
 */
const askWithoutCloseups = (input: AnalyzeInput) =>
  ask(SYSTEM_PROMPT, buildAiContent({ ...input, advanced: undefined })).catch((error) => {
    console.error('[pregrade] advanced_inputs_retry_failed', { error: messageOf(error) })
    throw new Error(USER_IMAGE_PROCESSING_MESSAGE)
  })

/**
 * The low temperature keeps answers to the same photos more alike.
 */
const ask = (system: string, parts: PromptPart[]) =>
  askGateway({ system, parts, temperature: 0.2, onUnreadable })

/**
 * Only logs the reply; the line differs by whether the reply contained braces.
 */
function onUnreadable({ reply, hasBraces, error }: UnreadableReply) {
  const line = hasBraces ? '[pregrade] invalid_ai_payload_recovery_failed' : '[pregrade] invalid_ai_payload'
  console.error(line, { error, rawPreview: preview(reply) })
}

/**
 * Call this before explainFailure, which looks only at the text and would report a 429 or 402 as
 * an image or analysis problem.
 */
function refuseWhenOverdrawn(answer: GatewayResponse) {
  if (answer.ok) return
  if (answer.status === 429) throw new Error('AI is busy right now. Please try again in a moment.')
  if (answer.status === 402) throw new Error('AI credits exhausted. Please contact support.')
}

/**
 * Judges by wording, whatever the status: "Could not decode file" and "Unsupported image type"
 * match, "Internal error" doesn't.
 */
const isImageProcessingFailure = (body: string) =>
  /decode|(invalid|unsupported|corrupt|input) image|image processing|bad image data/i.test(body)

/** Returns the error for the user, who must never see the gateway's own message. */
const explainFailure = (body: string) =>
  new Error(isImageProcessingFailure(body) ? USER_IMAGE_PROCESSING_MESSAGE : USER_ANALYSIS_RETRY_MESSAGE)

/** Shortens a response for the log and removes photos, since an error may quote the rejected photo. */
const preview = (text: string, length = 240) =>
  text.slice(0, length).replace(/base64,[\w+/=\\]+/g, 'base64,…')
