/*
 * Draws one Pokémon sync lane with its controls, settings, estimate, last run and sets. The
 * settings and sets come from the parent, and each action sends the lane along, so the same
 * component serves both lanes. Only the estimate is kept in local state; the rest is shown as the
 * props deliver it. The shared pass parts do most of the drawing, and this component connects them
 * to the lane's actions.
 */
import { useState } from 'react'
import { estimateLane, runLane, saveLane } from '@/lib/providers/sync-automation/automation-queries'
import { passStateOf } from '@/lib/providers/sync-automation/console-rules'
import type { PassSettings } from '@/lib/providers/sync-automation/pass-columns'
import type { PassRecord } from '@/lib/providers/sync-automation/pass-results'
import type { ListedSet } from '@/lib/providers/sync-automation/set-filter'
import { useConsoleAction } from '@/lib/providers/use-console-action'
import type { INTERVAL, Lane } from '@/lib/sync-automation-shared'
import { type Column, ColumnTable, RowFacts } from '../ColumnTable'
import {
  EstimateBox,
  LastRun,
  PAGE_COUNTS,
  PassButtons,
  PassFields,
  PRICE_INTERVAL_OPTIONS,
  RELEASED,
  SET_CODE,
  SET_NAME,
} from './PassParts'
import { LANGUAGE, LAST_SYNC, MoveButton, NAMED_SET } from './pokemon-columns'
import { Choice, Field, Fields, SyncSection } from './SyncSection'

/**
 * Extends the shared intervals by one that is offered only here. The first item of each pair is
 * the value that gets saved, and its type ties it to the allowed intervals.
 */
const POKEMON_INTERVAL_OPTIONS: [(typeof INTERVAL)[number], string][] = [
  ...PRICE_INTERVAL_OPTIONS,
  ['14d', 'Every 14 days'],
]

/**
 * Serves as table columns and as the facts on a card, so both layouts stay alike.
 */
const FACTS: Column<ListedSet>[] = [LANGUAGE, RELEASED, LAST_SYNC]
/**
 * Kept apart from the facts because a card shows it beside the name, while the table puts it last.
 */
const REMOVE: Column<ListedSet> = {
  title: 'Action',
  kind: 'controls',
  // Removing a set means moving it to the lane "off"; the set itself is not deleted by this
  // button.
  cell: (set) => <MoveButton set={set} lane="off" label="Remove" />,
}

type PokemonLaneSectionProps = {
  lane: Lane
  title: string
  description: string
  emptyCopy: string
  /**
   * Already reduced to the columns of this lane by the parent.
   */
  settings: PassSettings
  sets: ListedSet[]
}

export function PokemonLaneSection({
  lane,
  title,
  description,
  emptyCopy,
  settings,
  sets,
}: PokemonLaneSectionProps) {
  // The type follows what `estimateLane.run` resolves to. It is undefined until the first
  // estimate, which hides the box, and each later answer replaces the plan.
  const [plan, setPlan] = useState<Awaited<ReturnType<typeof estimateLane.run>>>()
  const estimate = useConsoleAction(estimateLane, { onAnswer: (answer) => setPlan(answer) })
  const run = useConsoleAction(runLane)
  // Serves both the pause switch and the interval choice. Each call sends the lane and just the
  // field that changed, so one control does not send a stale value of the other.
  const save = useConsoleAction(saveLane)
  // A lane without a result gets an empty record, for which `LastRun` draws nothing. The cast
  // checks nothing at run time, so the fields are read with fallbacks, such as "auto_tick" for a
  // missing trigger.
  const record = (settings.last_result ?? {}) as PassRecord
  // A lane without sets cannot be run, but it can still be estimated, paused or given another
  // interval. The interval shown comes from the settings and not from local state, so a new choice
  // appears once the parent passes updated settings.
  return (
    <SyncSection
      isInner
      title={title}
      state={passStateOf(settings)}
      description={description}
      actions={
        <PassButtons
          isPaused={settings.emergency_paused}
          isRunning={run.isPending}
          canRun={sets.length > 0}
          onEstimate={() => estimate.mutate(lane)}
          onRun={() => run.mutate(lane)}
          onPause={(emergencyPaused) => save.mutate({ lane, emergencyPaused })}
        />
      }
    >
      <Fields>
        <Field label="Interval">
          <Choice
            label="Interval"
            value={settings.auto_sync_interval}
            options={POKEMON_INTERVAL_OPTIONS}
            onChange={(interval) => save.mutate({ lane, interval })}
          />
        </Field>
        <PassFields settings={settings} />
      </Fields>
      {plan && (
        <EstimateBox
          title={`Estimate · ${lane}`}
          count={`Due sets: ${plan.candidateSetsCount} / ${plan.totalLaneSets} in lane`}
          plan={plan}
          mostListed={20}
        />
      )}
      <LastRun
        title={`Last run · ${record.trigger ?? 'auto_tick'}`}
        record={record}
        columns={[SET_NAME, SET_CODE, LANGUAGE, ...PAGE_COUNTS]}
      />
      <h4 className="font-semibold text-md">Sets in this lane ({sets.length})</h4>
      <ColumnTable<ListedSet>
        label={`Sets in the ${lane} lane`}
        columns={[NAMED_SET, ...FACTS, REMOVE]}
        rows={sets}
        keyOf={(set) => set.expansion_id}
        empty={emptyCopy}
        className="max-h-72"
        renderCard={(set) => (
          <>
            <div className="flex items-center justify-between gap-2">
              {NAMED_SET.cell(set)}
              {REMOVE.cell(set)}
            </div>
            <RowFacts columns={FACTS} row={set} />
          </>
        )}
      />
    </SyncSection>
  )
}
