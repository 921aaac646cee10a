import { useState } from 'react'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import { Select } from '@/components/ui/select'
import { PERCENT_PRESETS } from '@/lib/listings/market-linked-pricing'

type PercentageFieldProps = { value: number; onChange: (percentage: number) => void }

/** Selects a listing's price as a percentage of the market reference. */
export function PercentageField({ value, onChange }: PercentageFieldProps) {
  const [wantsCustom, setWantsCustom] = useState(false)
  const isCustom = wantsCustom || !PERCENT_PRESETS.some((preset) => preset === value)

  function choosePreset(preset: number) {
    setWantsCustom(false)
    onChange(preset)
  }

  return (
    <div className="grid grid-cols-1 gap-2.5">
      <Field label="Percentage of Holvane Market Reference">
        <ChipRow wrap>
          {PERCENT_PRESETS.map((preset) => (
            <Chip key={preset} selected={preset === value} onClick={() => choosePreset(preset)}>
              {preset}%
            </Chip>
          ))}
        </ChipRow>
      </Field>
      <div className="flex flex-wrap gap-3">
        <Select
          className="w-37"
          aria-label="Preset or custom percentage"
          value={isCustom ? 'custom' : 'preset'}
          onChange={(event) =>
            event.target.value === 'custom' ? setWantsCustom(true) : choosePreset(nearestPreset(value))
          }
        >
          <option value="preset">Preset</option>
          <option value="custom">Custom %</option>
        </Select>
        {isCustom && <CustomPercentage value={value} onChange={onChange} />}
      </div>
    </div>
  )
}

function CustomPercentage({ value, onChange }: PercentageFieldProps) {
  // An emptied field counts as 1 but stays empty. If it showed the 1, typing 5 next would make 15.
  const [isEmpty, setIsEmpty] = useState(false)
  return (
    <Input
      className="min-w-46 flex-1"
      type="number"
      inputMode="decimal"
      aria-label="Custom percentage"
      min={1}
      max={500}
      step="any"
      trailing={<span className="whitespace-nowrap text-sm">% of reference</span>}
      value={isEmpty ? '' : value}
      onBlur={() => setIsEmpty(false)}
      onChange={({ target }) => {
        setIsEmpty(target.value === '')
        onChange(Math.min(Math.max(Number(target.value), 1), 500))
      }}
    />
  )
}

function nearestPreset(value: number): number {
  return PERCENT_PRESETS.reduce((best, preset) =>
    Math.abs(preset - value) < Math.abs(best - value) ? preset : best,
  )
}
