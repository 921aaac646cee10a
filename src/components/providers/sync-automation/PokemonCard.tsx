/*
 * Puts together the Pokémon part of the console: two lane sections, the list of all sets and the
 * recent jobs. One status query feeds the lanes and the jobs, while the list of all sets loads its
 * own data and so appears independently of it. The lane filter of the jobs is local and never
 * triggers a request.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { pokemonStatusQuery } from '@/lib/providers/sync-automation/automation-queries'
import { laneOfJob, type SyncJob } from '@/lib/providers/sync-automation/console-rules'
import { laneCols, settingsIn } from '@/lib/providers/sync-automation/pass-columns'
import { Loaded } from '../Loaded'
import { JobsTable } from './JobsTable'
import { PokemonAllSetsSection } from './PokemonAllSetsSection'
import { PokemonLaneSection } from './PokemonLaneSection'
import { Choice, SyncSection } from './SyncSection'

/**
 * Pairs of value and label. Apart from "all", the values must equal what `laneOfJob` returns, or
 * the choice would match no job.
 */
const JOB_LANES: [string, string][] = [
  ['all', 'All lanes'],
  ['priority', 'Priority'],
  ['older', 'Older'],
  ['manual', 'Manual'],
]

export function PokemonCard() {
  // The settings hold the columns of both lanes. `settingsIn` with `laneCols` picks those of one
  // lane, so both sections receive the same shape and need no lane-specific field names. If the
  // settings are missing, the lane sections are left out, but the jobs still appear as soon as the
  // status has data.
  const status = useQuery(pokemonStatusQuery)
  return (
    <SyncSection
      title="Pokémon — Scrydex (current prices)"
      description="Two independent lanes. Priority for new/active sets, Older for lower-priority sets. No price history, no vision. Each set belongs to one lane."
    >
      <Loaded query={status}>
        {({ settings, prioritySets, olderSets }) =>
          settings && (
            <>
              <PokemonLaneSection
                lane="priority"
                title="Priority Sets Sync"
                description="For new, active, pinned, or high-priority sets. Use this for sets that need fresher prices."
                emptyCopy="No priority sets selected. Move sets to Priority Sync to enable this lane."
                settings={settingsIn(settings, laneCols('priority'))}
                sets={prioritySets}
              />
              <PokemonLaneSection
                lane="older"
                title="Older Sets Sync"
                description="For older or lower-priority sets. Sync less often to reduce load."
                emptyCopy="No older sets selected. Move older sets to Older Sync to enable this lane."
                settings={settingsIn(settings, laneCols('older'))}
                sets={olderSets}
              />
            </>
          )
        }
      </Loaded>
      <PokemonAllSetsSection />
      {status.data && <PokemonJobsSection jobs={status.data.recentJobs} />}
    </SyncSection>
  )
}

/**
 * Filters the jobs already delivered, so a lane can look empty although older jobs exist beyond
 * that list. If none match, `JobsTable` draws nothing, and the title and the choice remain for
 * switching back.
 */
function PokemonJobsSection({ jobs }: { jobs: SyncJob[] }) {
  // The start value "all" lets each job through before `laneOfJob` is asked.
  const [lane, setLane] = useState('all')
  return (
    <SyncSection
      isInner
      title="Recent jobs"
      actions={<Choice label="Lane of the jobs" value={lane} options={JOB_LANES} onChange={setLane} />}
    >
      <JobsTable hasHeading={false} jobs={jobs.filter((job) => lane === 'all' || laneOfJob(job) === lane)} />
    </SyncSection>
  )
}
