import { useState } from 'react'
import { AiProfileSelector } from '@/components/simulator/AiProfileSelector'
import { Chip } from '@/components/ui/chip'
import { Input } from '@/components/ui/input'
import { Switch } from '@/components/ui/switch'
import type { RunSettings } from '@/lib/simulator/playtest/diagnostics/test-run'
import { Caption } from '../controls/Caption'

const QUICK_BATCH_OPTIONS = [1, 5, 10]
const GAMES_OPTIONS = [20, 100, 500, 1000]

const PRESETS: ({ label: string } & RunSettings['profiles'])[] = [
  { label: 'Normal vs Normal', player: 'normal', enemy: 'normal' },
  { label: 'Hard vs Normal', player: 'hard', enemy: 'normal' },
  { label: 'Normal vs Hard', player: 'normal', enemy: 'hard' },
  { label: 'Hard vs Hard', player: 'hard', enemy: 'hard' },
  { label: 'Easy vs Normal', player: 'easy', enemy: 'normal' },
  { label: 'Normal vs Easy', player: 'normal', enemy: 'easy' },
]

const SELECTORS = [
  { side: 'player', label: 'Player AI' },
  { side: 'enemy', label: 'Enemy AI' },
] as const

type RunSettingsFormProps = {
  settings: RunSettings
  onChange: (settings: RunSettings) => void
  disabled: boolean
}

export function RunSettingsForm({ settings, onChange, disabled }: RunSettingsFormProps) {
  const { games, stopOnError, profiles } = settings
  const [customText, setCustomText] = useState('')
  const change = (fields: Partial<RunSettings>) => onChange({ ...settings, ...fields })

  function setGames(count: number, typed = '') {
    setCustomText(typed)
    change({ games: Number.isFinite(count) ? Math.max(1, Math.floor(count)) : 1 })
  }

  return (
    <fieldset disabled={disabled} className="flex min-w-0 flex-col gap-3">
      <div className="flex flex-wrap items-center gap-2">
        {SELECTORS.map(({ side, label }) => (
          <div key={side} className="flex items-center gap-2">
            <Caption>{label}</Caption>
            <AiProfileSelector
              variant="compact"
              label={label}
              value={profiles[side]}
              onChange={(id) => change({ profiles: { ...profiles, [side]: id } })}
            />
          </div>
        ))}
      </div>
      <div className="flex flex-wrap items-center gap-2">
        <Caption>Presets:</Caption>
        {PRESETS.map(({ label, player, enemy }) => (
          <Chip
            key={label}
            selected={profiles.player === player && profiles.enemy === enemy}
            onClick={() => change({ profiles: { player, enemy } })}
          >
            {label}
          </Chip>
        ))}
      </div>
      <div className="flex flex-wrap items-center gap-2">
        <Caption>Games to Run</Caption>
        {[...QUICK_BATCH_OPTIONS, ...GAMES_OPTIONS].map((count) => (
          <Chip key={count} selected={games === count && customText === ''} onClick={() => setGames(count)}>
            {count}
          </Chip>
        ))}
        <div className="w-30">
          <Input
            type="number"
            min={1}
            placeholder="Custom"
            aria-label="Custom number of games"
            value={customText}
            onChange={({ target }) => setGames(Number(target.value), target.value)}
          />
        </div>
        <Switch
          label="Stop on error"
          checked={stopOnError}
          onChange={({ target }) => change({ stopOnError: target.checked })}
        />
      </div>
    </fieldset>
  )
}
