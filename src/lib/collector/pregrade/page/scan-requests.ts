/*
 * Prepares the photos for the two requests of the page. `preparePayload` comes before border
 * detection and shrinks the main photos, a thumbnail and the close-ups. Before the analysis,
 * `updateCloseups` redoes the close-ups if needed, and `buildAnalysisRequest` crops the main
 * photos that were shrunk earlier. An unusable main photo ends the work with an error, while a
 * thumbnail or close-up is just left out.
 */
import { messageOf } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'
import { computeConfirmedCardBounds, guidesToCalibratedSpace } from '../borders/spaces'
import { ADVANCED_SLOTS, type Closeups, perSide } from '../card-sides'
import type { AnalyzeInput } from '../pregrade-schema'
import { MAX_THUMBNAIL_LENGTH } from '../scans/scan-record'
import { cropImageToBounds, fileToCompressedDataUrl } from './photo-preparation'
import { isBothConfirmed, type PreparedPayload, type Workflow } from './workflow'

export async function preparePayload({ photos, advanced }: Workflow): Promise<PreparedPayload> {
  if (!photos.front || !photos.back) throw new Error('Front and back photos are required.')
  // Both main photos must succeed before the optional work begins, so a bad one fails early.
  const [front, back] = await Promise.all([
    fileToCompressedDataUrl(photos.front),
    fileToCompressedDataUrl(photos.back),
  ])
  return {
    photos: { front, back },
    thumbDataUrl: await prepareThumbnail(photos.front),
    ...(await prepareCloseups(advanced)),
  }
}

/** Leaves out a thumbnail that is too large, since the server would reject the whole analysis. */
async function prepareThumbnail(front: File): Promise<string | undefined> {
  const thumbnail = await fileToCompressedDataUrl(front, 256, 0.7).catch(() => undefined)
  return thumbnail && thumbnail.length <= MAX_THUMBNAIL_LENGTH ? thumbnail : undefined
}

/**
 * Prepares close-ups one after another, since each is decoded at full size. A close-up that fails is left
 * out, and doesn't stop the scan.
 */
async function prepareCloseups(files: Closeups<File>) {
  const advanced: Closeups<string> = {}
  const advancedFiles: Closeups<File> = {}
  for (const { key } of ADVANCED_SLOTS) {
    const file = files[key]
    if (!file) continue
    try {
      // If this throws, neither record gets the key, so `advanced` and `advancedFiles` have the
      // same keys.
      advanced[key] = await fileToCompressedDataUrl(file, 1400)
      advancedFiles[key] = file
    } catch (error) {
      console.warn('[pregrade-ui] optional_advanced_photo_skipped', {
        slot: key,
        name: file.name,
        error: messageOf(error),
      })
    }
  }
  // With three files chosen and one failed, 2 < 3 shows the warning. This relies on `files` having
  // no key without a file, which `advance` ensures by removing the key of a cleared close-up.
  if (Object.keys(advanced).length < Object.keys(files).length) {
    toast.warning('Some advanced analysis features were unavailable.', {
      description:
        "One or more optional closeups couldn't be processed, so the scan continued with the main front/back photos.",
    })
  }
  // `files` is passed on as the same object, not a copy, because `updateCloseups` compares it by
  // identity.
  return { advanced, advancedFiles, chosenFiles: files }
}

/** Prepares the close-ups again if others have been chosen since the borders were detected. */
export async function updateCloseups({ preparedPayload, advanced }: Workflow) {
  // `advance` makes a new `advanced` object for each close-up event, so the same object means the
  // same choice. Returning the same payload object matters as well: `analyze` reuses a scan id
  // only for an identical payload.
  if (!preparedPayload || preparedPayload.chosenFiles === advanced) return preparedPayload
  return { ...preparedPayload, ...(await prepareCloseups(advanced)) }
}

/** Builds the request, with the photos cropped to the confirmed edges. */
export async function buildAnalysisRequest(workflow: Workflow): Promise<AnalyzeInput> {
  const { preparedPayload, editGuides, aiGuides } = workflow
  if (!preparedPayload) throw new Error('Payload missing — please re-upload.')
  if (!isBothConfirmed(workflow)) throw new Error('Please confirm borders on both sides first.')
  // The boxes come from the lines as the user left them, not from the detection's own boxes.
  const { front: frontBox, back: backBox } = perSide((side) => computeConfirmedCardBounds(editGuides[side]))
  if (!frontBox || !backBox) throw new Error('Confirmed borders are required before analysis.')

  const { photos, thumbDataUrl, advanced } = preparedPayload
  const [frontDataUrl, backDataUrl] = await Promise.all([
    cropImageToBounds(photos.front, frontBox),
    cropImageToBounds(photos.back, backBox),
  ])
  // Counts keys, since an empty object is truthy. The tier and the field stay in step: without
  // close-ups the request is 'basic' and has no `advanced`.
  const hasCloseups = Object.keys(advanced).length > 0
  return {
    tier: hasCloseups ? 'advanced' : 'basic',
    frontDataUrl,
    backDataUrl,
    thumbDataUrl,
    advanced: hasCloseups ? advanced : undefined,
    confirmedGuides: editGuides,
    calibratedGuides: perSide((side) => guidesToCalibratedSpace(editGuides[side])),
    detectedCardBounds: { frontBox, backBox, boundaryConfidence: 'high' },
    aiGuides,
  }
}
