import { useState } from 'react'
import { failureMessage } from '@/lib/base/message-of'
import { toast } from '@/lib/base/toast'
import {
  auditCoverage,
  auditMetadata,
  auditResolution,
  auditStarterSets,
  type CoverageRow,
  type MetadataRow,
  type ResolutionRow,
} from './starter-audits'
import { seedSt07, seedStarterCards } from './starter-seeds'

type Results = {
  coverage?: CoverageRow[]
  seed?: { inserted: number; skipped: number }
  resolution?: ResolutionRow[]
  metadata?: MetadataRow[]
  starterSets?: MetadataRow[]
  st07?: { upserted: number; preserved: number }
}

export type StarterRun = keyof Results

const FAILURES: Record<StarterRun, string> = {
  coverage: 'Audit failed',
  seed: 'Seed failed',
  resolution: 'Resolution audit failed',
  metadata: 'Metadata audit failed',
  starterSets: 'ST audit failed',
  st07: 'ST07 seed failed',
}

/**
 * Runs the built-in decks' seeds and audits. A failed audit keeps its last result, a failed seed clears it.
 */
export function useStarterRuns() {
  const [results, setResults] = useState<Results>({})
  const [running, setRunning] = useState<StarterRun[]>([])
  const show = (more: Results) => setResults((shown) => ({ ...shown, ...more }))

  /** Each returns the text of its toast. */
  const runs: Record<StarterRun, () => Promise<string>> = {
    async coverage() {
      show({ coverage: await auditCoverage() })
      return 'Starter deck coverage audited'
    },
    async seed() {
      show({ seed: undefined })
      const { cards, ...seed } = await seedStarterCards()
      show({ seed, coverage: cards })
      const present = cards.filter(({ row }) => row).length
      return `Seeded ${seed.inserted} new card(s). ${present}/${cards.length} now present.`
    },
    async resolution() {
      show({ resolution: await auditResolution() })
      return 'Resolution sources audited'
    },
    async metadata() {
      show({ metadata: await auditMetadata() })
      return 'Gameplay metadata audited'
    },
    async starterSets() {
      show({ starterSets: await auditStarterSets() })
      return 'ST metadata audited'
    },
    async st07() {
      show({ st07: undefined })
      const st07 = await seedSt07()
      show({ st07 })
      await start('starterSets')
      return `Seeded ${st07.upserted} ST07 card(s); preserved ${st07.preserved} admin row(s).`
    },
  }

  async function start(run: StarterRun) {
    setRunning((others) => [...others, run])
    try {
      toast.success(await runs[run]())
    } catch (error) {
      toast.error(failureMessage(error, FAILURES[run]))
    } finally {
      setRunning((all) => all.filter((other) => other !== run))
    }
  }

  return { results, running, start }
}
