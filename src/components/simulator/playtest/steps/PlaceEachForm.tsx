import { useState } from 'react'
import { Chip } from '@/components/ui/chip'
import type { DeckDestination } from '@/lib/simulator/playtest/effects/card-effects'
import type { PlaceEachDialog } from '@/lib/simulator/playtest/effects/steps/step-dialog'
import { StepButtons, StepIntro } from './ButtonsForm'
import { CardName, traitsOf } from './CardRow'

const DESTINATIONS: { to: DeckDestination; label: string; tag: string }[] = [
  { to: 'hand', label: 'Hand', tag: '→ hand' },
  { to: 'deckTop', label: 'Top', tag: '→ top' },
  { to: 'deckBottom', label: 'Bottom', tag: '→ bottom' },
]

export function PlaceEachForm({ intro, cards, confirm }: PlaceEachDialog) {
  const [destinations, setDestinations] = useState<ReadonlyMap<string, DeckDestination>>(new Map())
  return (
    <>
      <StepIntro text={intro} />
      {cards.map((card) => (
        <fieldset
          key={card.uid}
          aria-label={card.name}
          className="flex min-w-0 flex-wrap items-center gap-2 rounded-md border border-line bg-surface px-3 py-2"
        >
          <div className="flex min-w-0 flex-1 basis-40 items-center gap-2">
            <CardName name={card.name} detail={traitsOf(card)} />
            <span className="shrink-0 text-gold-light text-xs">
              {DESTINATIONS.find(({ to }) => to === destinations.get(card.uid))?.tag}
            </span>
          </div>
          <div className="flex gap-1.5">
            {DESTINATIONS.map(({ to, label }) => (
              <Chip
                key={to}
                selected={destinations.get(card.uid) === to}
                onClick={() => setDestinations(new Map(destinations).set(card.uid, to))}
              >
                {label}
              </Chip>
            ))}
          </div>
        </fieldset>
      ))}
      <StepButtons buttons={[confirm(destinations)]} />
    </>
  )
}
