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
      {/* On a short screen, a button under the list would leave room for only one card */}
      <div className="contents short:grid short:grid-cols-[1fr_7.5rem] short:items-end short:gap-2">
        <ul aria-label="Cards" className="flex min-w-0 flex-col gap-1.5">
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
      </div>
    </>
  )
}
