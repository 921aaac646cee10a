import { Button } from '@/components/ui/button'
import { DialogBody, DialogFooter } from '@/components/ui/dialog'
import { currentStep } from '@/lib/simulator/playtest/effects/resolution'
import { SKIP } from '@/lib/simulator/playtest/effects/steps/step-dialog'
import { BoardDialog } from '../dialogs/BoardDialog'
import { useDispatch, usePlaytest } from '../playtest-context'
import { ResolutionSummary } from './ResolutionSummary'
import { StepView } from './StepView'

export function EffectResolutionPanel() {
  const dispatch = useDispatch()
  const resolution = usePlaytest((state) => state.resolution)
  if (!resolution) return null
  const { id, request, outcomes } = resolution
  const step = currentStep(resolution)
  const finish = () => dispatch({ type: 'finishResolution' })

  return (
    <BoardDialog
      title={
        <span className="flex items-baseline justify-between gap-3">
          <span>Resolve {request.timing}</span>
          <span
            aria-live="polite"
            aria-atomic
            className="shrink-0 font-medium font-sans text-ink-soft text-sm tabular-nums"
          >
            Step {Math.min(outcomes.length + 1, request.steps.length)} / {request.steps.length}
          </span>
        </span>
      }
      description={<b className="font-semibold text-ink">{request.cardName}</b>}
      className="short:sm:w-[min(46rem,calc(100vw-3rem))]"
      onClose={() => dispatch({ type: 'closeResolution' })}
    >
      <DialogBody className="short:flex-row gap-3 overflow-x-hidden not-last:pb-1">
        <p
          // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard must be able to scroll it
          tabIndex={0}
          className="max-h-32 short:max-h-none short:w-1/3 shrink-0 overflow-y-auto whitespace-pre-line rounded-md border border-line bg-surface p-3 short:p-2 short:text-xs text-sm"
        >
          {request.effectText || <i>No card text on file — resolve based on the printed card.</i>}
        </p>
        {/* The key resets the form for every step, even if the last one was of the same kind */}
        <div
          key={`${id}:${outcomes.length}`}
          className="-m-1 flex min-h-0 min-w-0 flex-1 flex-col gap-2 overflow-y-auto p-1"
        >
          {step ? (
            <StepView step={step} resolution={resolution} />
          ) : (
            <ResolutionSummary steps={request.steps} outcomes={outcomes} />
          )}
        </div>
      </DialogBody>
      <DialogFooter className="flex-wrap short:flex-nowrap items-center *:flex-none">
        {step ? (
          <Button
            className="short:order-last short:w-auto w-full"
            onClick={() => dispatch({ type: 'resolveStep', ...SKIP })}
          >
            Skip This Part
          </Button>
        ) : (
          <Button variant="main" className="short:order-last short:w-auto w-full" onClick={finish}>
            Finish Effect
          </Button>
        )}
        <p className="flex-1! content-center text-ink-soft text-xs italic">
          Guided resolution — confirm each action manually.
        </p>
        {step && (
          <Button variant="quiet" size="sm" onClick={finish}>
            Finish / Cancel
          </Button>
        )}
      </DialogFooter>
    </BoardDialog>
  )
}
