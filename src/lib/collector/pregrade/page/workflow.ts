/*
 * Holds the page's state and the reducer that changes it. A run goes from 'idle' through
 * 'detecting' to 'refining', where lines are moved and confirmed, then to 'analyzing' and
 * 'analyzed'. A failed detection leads back to 'idle', a failed analysis to 'refining'. `advance`
 * doesn't check the current phase, so callers must send events in a fitting order and hold back
 * those of outdated requests.
 */
import type { PregradeAnalysis } from '../analysis/analysis'
import type { PhotoGuides } from '../borders/centering'
import type { BorderDetection, CardDetection } from '../borders/detection'
import { guidesToPhotoSpace } from '../borders/spaces'
import { type CardSide, type CloseupSlot, type Closeups, type PerSide, perSide } from '../card-sides'

export type Phase = 'idle' | 'detecting' | 'refining' | 'analyzing' | 'analyzed'

/** The photos, shrunk for the last border detection. The analysis uses them, too. */
export type PreparedPayload = {
  photos: PerSide<string>
  thumbDataUrl: string | undefined
  advanced: Closeups<string>
  /** The original files of `advanced`. The user may have chosen others in the meantime. */
  advancedFiles: Closeups<File>
  /** The files that `advanced` was made from, including those that couldn't be read. */
  chosenFiles: Closeups<File>
}

export type Workflow = {
  phase: Phase
  photos: PerSide<File | null>
  /**
   * Has a key only where a file is chosen. Each change makes a new object, which tells
   * `updateCloseups` to prepare the close-ups again.
   */
  advanced: Closeups<File>
  /**
   * Set once borders are found. A new front or back photo clears it, but a new close-up doesn't.
   */
  preparedPayload: PreparedPayload | null
  detection: CardDetection | null
  aiGuides: PerSide<PhotoGuides | null>
  /**
   * Starts as the same object as `aiGuides`, so a change must replace it; writing into it would
   * move the AI's lines too.
   */
  editGuides: PerSide<PhotoGuides | null>
  confirmed: PerSide<boolean>
  analysis: PregradeAnalysis | null
  /** The saved scan that an admin gives feedback on. */
  latestScanId: string | null
}

export type WorkflowEvent =
  | { type: 'photo chosen'; side: CardSide; file: File | null }
  | { type: 'closeup chosen'; key: CloseupSlot['key']; file: File | null }
  | { type: 'detection started' }
  | { type: 'borders found'; preparedPayload: PreparedPayload; answer: BorderDetection }
  | { type: 'detection failed' }
  | { type: 'guides changed'; side: CardSide; guides: PhotoGuides }
  | { type: 'guides reset'; side: CardSide }
  | { type: 'side confirmed'; side: CardSide; isConfirmed: boolean }
  | { type: 'analysis started' }
  | { type: 'closeups prepared'; preparedPayload: PreparedPayload | null }
  | { type: 'analysis failed' }
  | { type: 'analysis answered'; analysis: PregradeAnalysis }
  | { type: 'scan listed'; analysis: PregradeAnalysis; scanId: string | null }
  | { type: 'borders reopened' }
  | { type: 'reset' }

/**
 * Shared by all resets and returned as it is, so nothing may write into it.
 */
export const FRESH_WORKFLOW: Workflow = {
  phase: 'idle',
  photos: perSide(() => null),
  advanced: {},
  preparedPayload: null,
  detection: null,
  aiGuides: perSide(() => null),
  editGuides: perSide(() => null),
  confirmed: perSide(() => false),
  analysis: null,
  latestScanId: null,
}

export const isBothConfirmed = ({ confirmed }: Workflow) => confirmed.front && confirmed.back

export function advance(state: Workflow, event: WorkflowEvent): Workflow {
  switch (event.type) {
    case 'photo chosen':
      // Resets the borders and the result, which belong to the previous photo.
      return {
        ...FRESH_WORKFLOW,
        photos: { ...state.photos, [event.side]: event.file },
        advanced: state.advanced,
      }
    case 'closeup chosen': {
      // Takes the key out first, so a cleared close-up leaves no key with an empty value. Such a
      // key would look like a failed photo to `prepareCloseups`.
      const { [event.key]: _replaced, ...others } = state.advanced
      return { ...state, advanced: event.file ? { ...others, [event.key]: event.file } : others }
    }
    case 'detection started':
      return { ...state, phase: 'detecting' }
    case 'borders found': {
      const { cardDetection: detection, centeringGuides } = event.answer
      // The detected lines are converted with the box of their own side (`frontBox` or `backBox`),
      // so `aiGuides` and `editGuides` are both in photo space.
      const aiGuides = perSide((side) => guidesToPhotoSpace(centeringGuides[side], detection[`${side}Box`]))
      return {
        ...state,
        phase: 'refining',
        preparedPayload: event.preparedPayload,
        detection,
        aiGuides,
        editGuides: aiGuides,
      }
    }
    case 'detection failed':
      return { ...state, phase: 'idle' }
    case 'guides changed':
      return { ...state, editGuides: { ...state.editGuides, [event.side]: event.guides } }
    case 'guides reset': {
      const { side } = event
      // If the AI gave no lines for this side, there is nothing to go back to and the user's lines
      // stay. The confirmation is withdrawn either way.
      return {
        ...state,
        editGuides: { ...state.editGuides, [side]: state.aiGuides[side] ?? state.editGuides[side] },
        confirmed: { ...state.confirmed, [side]: false },
      }
    }
    case 'side confirmed':
      return { ...state, confirmed: { ...state.confirmed, [event.side]: event.isConfirmed } }
    case 'analysis started':
      return { ...state, phase: 'analyzing' }
    case 'closeups prepared':
      return { ...state, preparedPayload: event.preparedPayload }
    case 'analysis failed':
      // Lines, confirmations and payload stay, so the user can try again at once.
      return { ...state, phase: 'refining' }
    case 'analysis answered':
      return { ...state, phase: 'analyzed', analysis: event.analysis }
    case 'scan listed':
      // The analysis object identifies the result. After a new photo or reopened borders,
      // `state.analysis` is null, so a late id isn't attached to the wrong scan.
      return state.analysis === event.analysis ? { ...state, latestScanId: event.scanId } : state
    case 'borders reopened':
      // The photos, payload and lines stay, so another analysis needs no new detection. Both sides
      // must be confirmed again, though.
      return {
        ...state,
        phase: 'refining',
        analysis: null,
        latestScanId: null,
        confirmed: FRESH_WORKFLOW.confirmed,
      }
    case 'reset':
      return FRESH_WORKFLOW
  }
}
