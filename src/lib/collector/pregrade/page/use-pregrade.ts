/*
 * Runs the two requests of the page around a reducer that holds what is shown. `detect` prepares
 * the photos and asks for the borders; `analyze` needs the resulting payload and both
 * confirmations, sends the cropped photos, and then updates the cached usage and history. Each
 * notes the photo counter at its start, and holds back results that belong to photos no longer on
 * the page.
 */
import { useQueryClient } from '@tanstack/react-query'
import { useReducer, useRef } from 'react'
import { messageOf } from '@/lib/base/message-of'
import { newId } from '@/lib/base/new-id'
import { toast } from '@/lib/base/toast'
import { analyzePregrade, detectCardBorders } from '@/lib/pregrade.functions'
import type { CardSide } from '../card-sides'
import { friendlyPregradeErrorMessage, MONTHLY_LIMIT_REACHED } from '../failure-messages'
import { historyQuery, usageQuery } from '../pregrade-queries'
import { FREE_SCANS_PER_MONTH } from '../scans/allowance'
import type { ScanOutcome } from '../scans/run-scan.server'
import { buildAnalysisRequest, preparePayload, updateCloseups } from './scan-requests'
import { advance, FRESH_WORKFLOW, type Workflow } from './workflow'

export type Pregrade = ReturnType<typeof usePregrade>

/** State of the pre-grade page, with its two requests: border detection and analysis. */
export function usePregrade(userId: string, isAdmin: boolean) {
  const queryClient = useQueryClient()
  const [workflow, dispatch] = useReducer(advance, FRESH_WORKFLOW)
  // A ref, since a running request must see the current count, while the `workflow` it closes over
  // stays as it was when the request started.
  const photoChanges = useRef(0)
  /**
   * Id of the scan that has had no response yet. Retries with the same photos reuse it: the scan may have
   * been saved already, and must not count twice.
   */
  const unanswered = useRef<{ id: string; payload: Workflow['preparedPayload'] }>(null)

  function choosePhoto(side: CardSide, file: File | null) {
    // Goes up for a removed photo too, so that requests still running count as outdated.
    photoChanges.current++
    dispatch({ type: 'photo chosen', side, file })
  }

  /** Returns a function that tells whether the page still shows the same photos. */
  function watchPhotos() {
    const seen = photoChanges.current
    return () => photoChanges.current === seen
  }

  async function detect() {
    const isCurrent = watchPhotos()
    dispatch({ type: 'detection started' })
    try {
      const preparedPayload = await preparePayload(workflow)
      // Checked after each wait: here it saves a pointless request, and below it keeps the borders
      // of old photos off the page.
      if (!isCurrent()) return
      const { front, back } = preparedPayload.photos
      const answer = await detectCardBorders({ data: { frontDataUrl: front, backDataUrl: back } })
      if (!isCurrent()) return
      // The `return` skips the 'detection failed' event at the end, which a refusal and an error
      // share.
      if (answer.cardDetection.ok) return dispatch({ type: 'borders found', preparedPayload, answer })
      toast.error('Card not detected', {
        description:
          answer.cardDetection.reason ||
          'Please upload a clear photo of the full front and back of one trading card.',
      })
    } catch (error) {
      // An outdated failure stays silent, as choosing a photo has already reset the phase.
      if (!isCurrent()) return
      toast.error("Couldn't detect card borders", {
        description: friendlyPregradeErrorMessage(messageOf(error)),
      })
    }
    dispatch({ type: 'detection failed' })
  }

  /**
   * Runs the analysis. If the photos change before it ends, the page doesn't show the result. A saved scan is
   * still listed in the history.
   */
  async function analyze() {
    const isCurrent = watchPhotos()
    dispatch({ type: 'analysis started' })
    try {
      // The dispatch below doesn't change this render's `workflow`, so the payload is handed on as
      // a variable.
      const payload = await updateCloseups(workflow)
      if (isCurrent()) dispatch({ type: 'closeups prepared', preparedPayload: payload })
      // Compares objects, not contents. If payload A gets id 1 and no response comes, a retry with
      // A keeps id 1. Close-ups that were prepared again make a payload B, which gets id 2.
      if (unanswered.current?.payload !== payload) unanswered.current = { id: newId(), payload }
      const { id } = unanswered.current
      const request = await buildAnalysisRequest({ ...workflow, preparedPayload: payload })
      const outcome = await analyzePregrade({ data: { ...request, id } })
      // Another analysis may have replaced the entry in the meantime, so it is cleared only if it
      // still belongs to this scan. After that, analyzing the same photos again gets a new id.
      if (unanswered.current?.id === id) unanswered.current = null
      const { analysis, usage } = outcome
      if (isCurrent()) dispatch({ type: 'analysis answered', analysis })
      // Runs even if the photos have changed, since the usage belongs to the user and not to the
      // photos.
      queryClient.setQueryData(usageQuery(userId).queryKey, usage)
      const scanId = await findNewestScan()
      // Needs no `isCurrent` check: the reducer ignores the event unless this `analysis` is the
      // one on the page.
      if (isAdmin) dispatch({ type: 'scan listed', analysis, scanId })
      announce(outcome, isAdmin)
    } catch (error) {
      if (isCurrent()) dispatch({ type: 'analysis failed' })
      reportFailedAnalysis(messageOf(error))
      // The scan may have been saved although its response was lost, so usage and history are both
      // marked as outdated.
      for (const { queryKey } of [usageQuery(userId), historyQuery(userId)])
        void queryClient.invalidateQueries({ queryKey })
    }
  }

  /** Returns the newest scan's id; null if the refetch fails, as the first entry would be an older scan. */
  async function findNewestScan(): Promise<string | null> {
    const { queryKey } = historyQuery(userId)
    await queryClient.invalidateQueries({ queryKey })
    const history = queryClient.getQueryState(queryKey)
    // A failed refetch doesn't throw above; it keeps the old list with `isInvalidated` set. A
    // successful one clears the flag. An empty history gives null as well.
    return (!history?.isInvalidated && history?.data?.[0]?.id) || null
  }

  function reportFailedAnalysis(message: string) {
    if (message !== MONTHLY_LIMIT_REACHED) {
      return toast.error("Couldn't run AI Pre-Check", { description: friendlyPregradeErrorMessage(message) })
    }
    toast.error('Monthly limit reached', {
      description: `You've used your ${FREE_SCANS_PER_MONTH} free AI Pre-Grade scans this month.`,
    })
  }

  return { workflow, dispatch, choosePhoto, detect, analyze }
}

/**
 * The order of the cases matters. An admin gets the success message whatever the detection says,
 * and a missing card comes before poor photos. A good analysis that consumed no scan shows nothing
 * to other users.
 */
function announce({ analysis, usage, scanConsumed, isEarlier }: ScanOutcome, isAdmin: boolean) {
  const { ok, reason } = analysis.cardDetection
  const success = isEarlier ? 'Your first attempt went through' : 'AI Pre-Check complete'
  if (isAdmin) {
    toast.success(success, { description: 'Calibration controls are available below.' })
  } else if (!ok) {
    toast.error('No trading card detected', {
      description: reason || 'Please upload a clear photo of one trading card.',
    })
  } else if (analysis.needsBetterPhotos) {
    toast.warning('Better photos needed', { description: "We didn't deduct a scan — retake and try again." })
  } else if (scanConsumed) {
    toast.success(success, {
      description: `${usage.remaining} of ${usage.limit} free scans left this month.`,
    })
  }
}
