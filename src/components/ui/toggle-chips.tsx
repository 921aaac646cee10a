import { Chip } from './chip'
import { ChipRow } from './chip-row'

type ToggleChipsProps = {
  choices: readonly { value: string; label: string }[]
  chosen: readonly string[]
  /** Gets the values in the order in which they were switched on. */
  onChange: (chosen: string[]) => void
}

/** A choice of any number of values. Must be inside a `Field`, which names it. */
export function ToggleChips({ choices, chosen, onChange }: ToggleChipsProps) {
  return (
    <ChipRow wrap>
      {choices.map(({ value, label }) => {
        const isChosen = chosen.includes(value)
        return (
          <Chip
            key={value}
            selected={isChosen}
            onClick={() =>
              onChange(isChosen ? chosen.filter((other) => other !== value) : [...chosen, value])
            }
          >
            {label}
          </Chip>
        )
      })}
    </ChipRow>
  )
}
