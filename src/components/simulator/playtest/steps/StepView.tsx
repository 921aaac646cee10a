import { Badge } from '@/components/ui/badge'
import { describeCondition, evaluateCondition } from '@/lib/simulator/effect-text/conditions'
import { describeStep } from '@/lib/simulator/effect-text/describe'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'
import type { Resolution } from '@/lib/simulator/playtest/effects/effect-state'
import { conditionFacts, effectHost } from '@/lib/simulator/playtest/effects/host'
import type { StepDialog } from '@/lib/simulator/playtest/effects/steps/step-dialog'
import { dialogFor } from '@/lib/simulator/playtest/effects/steps/step-table'
import { usePlaytest } from '../playtest-context'
import { ButtonsForm } from './ButtonsForm'
import { PickForm, PickThenPlaceForm } from './PickForms'
import { PlaceEachForm } from './PlaceEachForm'
import { ToggleForm } from './ToggleForm'

const ROLES = { prerequisite: 'Prerequisite', condition: 'Condition', effect: 'Effect' }

export function StepView({
  step,
  resolution: { side, progress },
}: {
  step: GuidedStep
  resolution: Resolution
}) {
  const host = effectHost(
    usePlaytest(({ boards, lookups, resolution }) => ({ boards, lookups, resolution })),
    side,
  )
  const dialog = dialogFor(step, host, progress)
  const isUndecided = evaluateCondition(step.condition, conditionFacts(host)) === null
  return (
    <>
      <h3 className="font-sans font-semibold short:text-sm text-md">
        {step.role && (
          <Badge tone="info" className="mr-1.5">
            {ROLES[step.role]}
          </Badge>
        )}
        {describeStep(step)}
        {step.optional && <Badge className="ml-1.5">optional</Badge>}
      </h3>
      {step.condition && (
        <p className="text-ink-soft text-sm italic">
          {describeCondition(step.condition)} — {isUndecided ? 'verify manually' : 'condition met'}
        </p>
      )}
      {progress.wasRefused && (
        <p role="alert" className="text-sm text-warn">
          That changed nothing. Choose again, or skip this part.
        </p>
      )}
      {dialog && <StepForm dialog={dialog} />}
    </>
  )
}

function StepForm({ dialog }: { dialog: StepDialog }) {
  switch (dialog.form) {
    case 'buttons':
      return <ButtonsForm {...dialog} />
    case 'pick':
      return <PickForm {...dialog} />
    case 'pickThenPlace':
      return <PickThenPlaceForm {...dialog} />
    case 'toggle':
      return <ToggleForm {...dialog} />
    case 'placeEach':
      return <PlaceEachForm {...dialog} />
  }
}
