/*
 * Shows a scan that is under way, from border detection through refining and analysis to the
 * result. The workflow's phase selects the loader or the border editor, while the result and the
 * calibration panel appear as soon as the workflow holds their data. User actions go back through
 * `pregrade`, either as calls that start work or as dispatched actions, and the changed workflow
 * then renders the next step. Each change of phase also moves focus and scroll position to this
 * section.
 */
import { ShieldCheckIcon, SparklesIcon } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { Button } from '@/components/ui/button'
import type { PerSide } from '@/lib/collector/pregrade/card-sides'
import type { Pregrade } from '@/lib/collector/pregrade/page/use-pregrade'
import { isBothConfirmed } from '@/lib/collector/pregrade/page/workflow'
import { BorderRefineStep } from './borders/BorderRefineStep'
import { AdminCalibrationPanel } from './calibration/AdminCalibrationPanel'
import { PremiumLoader } from './PremiumLoader'
import { AnalysisPanel } from './result/AnalysisPanel'
import { WorkflowStepper } from './WorkflowStepper'

/**
 * The loader shows each text for 1.4 seconds and then starts over: these three repeat every 4.2
 * seconds, the four analysis steps every 5.6.
 */
const DETECTION_STEPS = ['Locating card edges…', 'Finding inner artwork frame…', 'Preparing border editor…']
const ANALYSIS_STEPS = [
  'Analyzing centering against confirmed borders…',
  'Scanning corners and edges…',
  'Inspecting surface for defects…',
  'Generating defect analysis…',
]

/** The current phase of a scan that has started. */
export function ScanSteps({ pregrade, previews }: { pregrade: Pregrade; previews: PerSide<string | null> }) {
  const { workflow, dispatch } = pregrade
  const { phase, analysis, preparedPayload, latestScanId } = workflow
  // Guards the step from refining to analysis: the button stays disabled until both sides are
  // confirmed, and its label says what is still needed.
  const bothConfirmed = isBothConfirmed(workflow)
  const region = useRef<HTMLElement>(null)

  // Scrolls to each new phase: the button that started it disappears, often a screen or more below.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for every new phase
  useEffect(() => {
    // Focus moves too, so that keyboard and screen reader users continue from the new phase.
    // `preventScroll` leaves the scrolling to the next line, which brings the top of the section
    // into view. The section takes focus from code because of its `tabIndex` of -1, without
    // becoming a tab stop. The effect also runs on mount, which covers the first phase.
    region.current?.focus({ preventScroll: true })
    region.current?.scrollIntoView()
  }, [phase])

  // The analysis can be shown without a prepared payload; the panel then gets an empty set of
  // closeups.
  return (
    <section
      ref={region}
      tabIndex={-1}
      aria-label="Your scan"
      className="grid grid-cols-1 gap-4 outline-none"
    >
      <WorkflowStepper phase={phase} bothConfirmed={bothConfirmed} />
      {phase === 'detecting' && <PremiumLoader title="Detecting card borders" steps={DETECTION_STEPS} />}
      {phase === 'refining' && (
        <>
          <BorderRefineStep pregrade={pregrade} previews={previews} />
          <Button variant="main" disabled={!bothConfirmed} onClick={pregrade.analyze}>
            {bothConfirmed ? <SparklesIcon aria-hidden /> : <ShieldCheckIcon aria-hidden />}
            {bothConfirmed ? 'Run grading analysis' : 'Confirm both sides to continue'}
          </Button>
        </>
      )}
      {phase === 'analyzing' && <PremiumLoader title="Running AI Pre-Grade" steps={ANALYSIS_STEPS} />}
      {analysis && (
        <AnalysisPanel
          analysis={analysis}
          previews={previews}
          advancedFiles={preparedPayload?.advancedFiles ?? {}}
          onReset={() => dispatch({ type: 'reset' })}
          onReEditBorders={() => dispatch({ type: 'borders reopened' })}
        />
      )}
      {latestScanId && <AdminCalibrationPanel scanId={latestScanId} />}
    </section>
  )
}
