/*
 * Lets the user set the number of games by a preset chip or by typing. The parent owns the count,
 * while the typed text is kept here, so the input can be empty or half typed without changing the
 * count.
 */
import { useState } from 'react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { Input } from '@/components/ui/input'

const PRESETS = [20, 100, 500, 1000]

export function GameCountFields({ count, onChange }: { count: number; onChange: (count: number) => void }) {
  const [customText, setCustomText] = useState('')

  function choosePreset(preset: number) {
    // Without this, no chip would show as selected, since a chip needs an empty custom text as
    // well as a matching count.
    setCustomText('')
    onChange(preset)
  }

  function typeCount(text: string) {
    setCustomText(text)
    const typed = Number.parseInt(text, 10)
    // Empty text parses to NaN, and NaN > 0 is false. So '', '0' and '-5' stay in the input while
    // the parent keeps its last count.
    if (typed > 0) onChange(typed)
  }

  return (
    <ChipRow wrap aria-label="Games to Run" className="items-center">
      <span className="font-semibold text-sm max-sm:w-full">Games to Run:</span>
      {PRESETS.map((preset) => (
        <Chip
          key={preset}
          selected={customText === '' && count === preset}
          onClick={() => choosePreset(preset)}
        >
          {preset}
        </Chip>
      ))}
      <Input
        type="number"
        aria-label="Custom number of games"
        placeholder="Custom"
        min={1}
        max={10000}
        className="w-28"
        value={customText}
        onChange={({ target }) => typeCount(target.value)}
      />
    </ChipRow>
  )
}
