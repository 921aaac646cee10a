import { SettingsIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { Panel } from '@/components/ui/panel'
import type { AiStyle } from '@/lib/dozad-ai/views'
import {
  listPageControls,
  type Place,
  selectPageFacts,
} from '@/lib/simulator/playtest/controls/page-controls'
import { AiProfileBadge } from '../../AiProfileBadge'
import { AiProfileSelector } from '../../AiProfileSelector'
import { CompactSelect } from '../../CompactSelect'
import { ControlButtons } from '../controls/ControlButtons'
import { useDispatch, useLayout, usePlaytest } from '../playtest-context'

const useControls = (place: Place) => listPageControls(usePlaytest(selectPageFacts), place)

export function Toolbar() {
  const isPortrait = useLayout() === 'portrait'
  const controls = useControls(isPortrait ? 'portrait-toolbar' : 'toolbar')
  return (
    <section
      data-pt-section="toolbar"
      aria-label="Toolbar"
      className="flex flex-wrap items-center gap-2 xl:gap-1.5"
    >
      <ControlButtons controls={controls} className="max-sm:grow xl:grow xl:after:hidden" />
      {isPortrait ? <More /> : <OpponentPickers />}
    </section>
  )
}

function More() {
  const dispatch = useDispatch()
  const isOpen = usePlaytest((state) => state.view.moreOpen)
  const controls = useControls('more')
  return (
    <>
      <Button
        size="sm"
        aria-expanded={isOpen}
        onClick={() => dispatch({ type: 'setView', moreOpen: !isOpen })}
      >
        {isOpen ? 'Less ▴' : 'More ▾'}
      </Button>
      {isOpen && (
        <Panel className="grid w-full grid-cols-3 gap-2 p-2">
          <ControlButtons controls={controls} className="px-1" />
          <OpponentPickers isInPanel />
        </Panel>
      )}
    </>
  )
}

const STYLES: [AiStyle, string][] = [
  ['beginner', 'Beginner'],
  ['aggressive', 'Aggressive'],
  ['balanced', 'Balanced'],
  ['defensive', 'Defensive'],
]

function OpponentPickers({ isInPanel = false }) {
  const dispatch = useDispatch()
  const preferences = usePlaytest((state) => state.preferences)
  const counters = isInPanel ? 'Cnt' : 'Counters'
  return (
    <>
      <div className="col-span-full flex min-w-0 items-center gap-2 xl:w-full">
        <AiProfileSelector
          variant="compact"
          className={isInPanel ? 'w-full' : 'shrink-0'}
          value={preferences.aiProfile}
          onChange={(aiProfile) => dispatch({ type: 'setPreferences', aiProfile })}
        />
        {!isInPanel && <AiProfileBadge prefix="Opponent" profileId={preferences.aiProfile} />}
      </div>
      <CompactSelect
        label="AI style"
        className={isInPanel ? 'col-span-2 max-[359px]:col-span-full' : 'pt-dev-only'}
        options={STYLES.map(([style, text]) => [style, isInPanel ? `AI: ${text}` : text])}
        value={preferences.aiStyle}
        onChange={(aiStyle) => dispatch({ type: 'setPreferences', aiStyle })}
      />
      <CompactSelect
        label="AI counter mode (defense)"
        className={isInPanel ? 'max-[359px]:col-span-full min-[360px]:px-0.5' : 'pt-dev-only'}
        options={[
          ['manual', `${counters}: Manual`],
          ['auto', `${counters}: Auto`],
        ]}
        value={preferences.aiCounterMode === 'auto' ? 'auto' : 'manual'}
        onChange={(aiCounterMode) => dispatch({ type: 'setPreferences', aiCounterMode })}
      />
    </>
  )
}

export function UtilityRow() {
  const dispatch = useDispatch()
  return (
    <div className="pt-dev-only flex items-center gap-2">
      {useControls('utility').map((control) =>
        control.label === 'Settings' ? (
          <IconButton key={control.label} label={control.label} onClick={() => dispatch(control.command)}>
            <SettingsIcon />
          </IconButton>
        ) : (
          <ControlButtons key={control.label} controls={[control]} />
        ),
      )}
    </div>
  )
}
