import { useState } from 'react'
import { Button } from '@/components/ui/button'
import type { PickDialog, PickThenPlaceDialog } from '@/lib/simulator/playtest/effects/steps/step-dialog'
import { costLabel, type TargetRow } from '@/lib/simulator/playtest/effects/steps/targets'
import { useDispatch } from '../playtest-context'
import { ButtonsForm, StepButtons, StepIntro } from './ButtonsForm'
import { CardRow } from './CardRow'

export function PickForm({ intro, targets, hidesUnknownCost, answerFor, buttons }: PickDialog) {
  const dispatch = useDispatch()
  return (
    <>
      <StepIntro text={intro} />
      <TargetList
        targets={targets}
        hidesUnknownCost={hidesUnknownCost}
        onPick={(target) => dispatch({ type: 'resolveStep', ...answerFor(target) })}
      />
      <StepButtons buttons={buttons} />
    </>
  )
}

export function PickThenPlaceForm({ intro, targets, placesFor, backLabel }: PickThenPlaceDialog) {
  const [pickedUid, setPickedUid] = useState<string>()
  const picked = targets.find(({ uid }) => uid === pickedUid)
  if (!picked) {
    return (
      <>
        <StepIntro text={intro} />
        <TargetList targets={targets} onPick={({ uid }) => setPickedUid(uid)} />
      </>
    )
  }
  const { facts, ...places } = placesFor(picked)
  return (
    <>
      <p className="rounded-md border border-gold/55 bg-gold/16 px-3 py-2 text-sm">
        <b className="font-semibold">{picked.name}</b> · {facts.join(' · ')}
      </p>
      <ButtonsForm {...places} />
      <Button variant="quiet" size="sm" onClick={() => setPickedUid(undefined)}>
        {backLabel}
      </Button>
    </>
  )
}

type TargetListProps = {
  targets: TargetRow[]
  hidesUnknownCost?: boolean
  onPick: (target: TargetRow) => void
}

function TargetList({ targets, hidesUnknownCost, onPick }: TargetListProps) {
  // Both players may have a card of the same name
  const isMixed = new Set(targets.map(({ side }) => side)).size > 1
  const whose = ({ side }: TargetRow) => (side === 'owner' ? 'Yours' : "Opponent's")
  return (
    <ul aria-label="Targets" className="flex flex-col gap-1.5">
      {targets.map((target) => (
        <li key={target.uid}>
          <CardRow
            name={target.name}
            detail={target.invalidReason ?? (isMixed ? whose(target) : undefined)}
            tag={hidesUnknownCost && target.cost === null ? undefined : costLabel(target)}
            disabled={target.invalidReason !== undefined}
            onClick={() => onPick(target)}
          />
        </li>
      ))}
    </ul>
  )
}
