/*
 * Plays the matchups of a plan and adds up the combat checks that each game reports. playCombat
 * keeps one running summary and one list of failures, updates both after each chunk of games and
 * can show copies of them while the run goes on. buildCombatAudit turns the final result into a
 * report with a score, and tallyByCard regroups the failures by the card they are charged to.
 */
import type { Run } from '@/lib/audits/frame/audit'
import { playMatchups } from '@/lib/audits/simulation-analytics/play-matchups'
import { groupBy } from '@/lib/base/group-by'
import {
  type CombatFailureCategory,
  type CombatIntegrityDetail,
  type CombatIntegrityReport,
  createCombatIntegrityReport,
} from '@/lib/dozad-test-runner/attacks/combat-integrity'
import { type CombatPlan, nameMatchup } from './combat-matchups'
import { scoreOf } from './score'

export const CATEGORY_LABEL: Record<CombatFailureCategory, string> = {
  missing_attacker_power: 'Missing Attacker Power',
  missing_defender_power: 'Missing Defender Power',
  missing_character_meta: 'Missing Character Metadata',
  missing_leader_meta: 'Missing Leader Metadata',
  missing_modifier_resolution: 'Missing Modifier Resolution',
  missing_don_resolution: 'Missing DON Resolution',
  unknown: 'Unknown',
}

/**
 * Complete because the Record type demands a label for each category. playCombat relies on that to
 * add up all the counters.
 */
export const CATEGORIES = Object.keys(CATEGORY_LABEL) as CombatFailureCategory[]

export type CombatFailureRow = CombatIntegrityDetail & { matchup: string; gameIndex: number }
export type CombatAudit = ReturnType<typeof buildCombatAudit>

export type PlayedCombat = {
  /** Null until the run has ended. */
  meta: { label: string; matchups: number; games: number } | null
  summary: CombatIntegrityReport
  failures: CombatFailureRow[]
}

export async function playCombat(
  { label, matchups, gamesEach }: CombatPlan,
  run: Run,
  showSoFar?: (played: PlayedCombat) => void,
): Promise<PlayedCombat> {
  const summary = createCombatIntegrityReport()
  const failures: CombatFailureRow[] = []
  let matchupsPlayed = 0
  // Announces the planned total before the first game, for example 4 matchups × 5 games = 20.
  run.setProgress(0, matchups.length * gamesEach)
  const games = await playMatchups(
    {
      matchups,
      gamesEach,
      chunkSize: 10,
      source: 'admin:combat-integrity-audit',
      onChunk({ matchup, batch, firstGame }) {
        // A matchup can arrive in several chunks, but only its first one starts at game 0, so each
        // matchup counts once.
        if (firstGame === 0) matchupsPlayed++
        for (const [place, { combatIntegrity: game }] of batch.games.entries()) {
          for (const count of ['checks', 'failures', 'recovered'] as const) summary[count] += game[count]
          for (const category of CATEGORIES) summary.failureType[category] += game.failureType[category]
          for (const detail of game.details) {
            // `place` restarts at 0 in each chunk, so the chunk's first game is added: firstGame
            // 20 and place 3 give gameIndex 23.
            failures.push({ ...detail, matchup: nameMatchup(matchup), gameIndex: firstGame + place })
          }
        }
        // Hands out copies because later chunks go on changing `summary` and `failures`; a
        // receiver that keeps an earlier state would otherwise see it change.
        showSoFar?.({ meta: null, summary: structuredClone(summary), failures: [...failures] })
      },
    },
    run,
  )
  return { meta: { label, matchups: matchupsPlayed, games }, summary, failures }
}

/**
 * Without any checks the score is null, while the failure rate stays 0 instead of becoming NaN.
 * With 200 checks and 5 failures the rate is 2.5.
 */
export function buildCombatAudit({ meta, summary, failures }: PlayedCombat, now: Date) {
  return {
    generatedAt: now.toISOString(),
    meta,
    summary,
    integrityScore: scoreOf(summary.checks - summary.failures, summary.checks),
    failureRate: summary.checks && (summary.failures / summary.checks) * 100,
    failures,
  }
}

/** Counts the failures that each card's data caused, the highest count first. */
export function tallyByCard(failures: CombatFailureRow[]) {
  const charges = failures.flatMap((row) => {
    // The reason has to start with "Attacker" or "Defender", with that capital letter, for the
    // failure to be charged to a card.
    const side = /^(Attacker|Defender)/.exec(row.reason)?.[1]
    const [code, name] =
      side === 'Attacker' ? [row.attackerCode, row.attackerName] : [row.defenderCode, row.defenderName]
    // Failures without a side, or whose card has no code or the code "???", are left out, so the
    // totals can add up to less than the number of failures.
    return side && code && code !== '???' ? { code, name, category: row.category } : []
  })
  return [...groupBy(charges, ({ code }) => code)]
    .map(([code, own]) => ({
      code,
      name: own.find(({ name }) => name)?.name ?? '',
      breakdown: [...groupBy(own, ({ category }) => category)].map(
        ([category, rows]) => `${CATEGORY_LABEL[category]}: ${rows.length}`,
      ),
      total: own.length,
    }))
    .sort((a, b) => b.total - a.total)
}
