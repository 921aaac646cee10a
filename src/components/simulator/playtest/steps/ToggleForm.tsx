import { useState } from 'react'
import type { ToggleDialog } from '@/lib/simulator/playtest/effects/steps/step-dialog'
import { StepButtons, StepIntro } from './ButtonsForm'
import { CardRow, traitsOf } from './CardRow'

export function ToggleForm({ intro, cards, limit, chosenTag, unchosenTag, confirm }: ToggleDialog) {
  const [chosenUids, setChosenUids] = useState<string[]>([])
  const chosen = chosenUids.flatMap((uid) => cards.filter((card) => card.uid === uid))

  function toggle(uid: string) {
    if (chosenUids.includes(uid)) setChosenUids(chosenUids.filter((other) => other !== uid))
    else if (chosen.length < limit) setChosenUids([...chosenUids, uid])
  }

  return (
    <>
      <StepIntro text={intro} />
      <ul aria-label="Cards" className="flex flex-col gap-1.5">
        {cards.map((card) => (
          <li key={card.uid}>
            <CardRow
              name={card.name}
              detail={traitsOf(card)}
              tag={chosen.includes(card) ? chosenTag : unchosenTag}
              aria-pressed={chosen.includes(card)}
              onClick={() => toggle(card.uid)}
            />
          </li>
        ))}
      </ul>
      <StepButtons buttons={[confirm(chosen)]} />
    </>
  )
}
