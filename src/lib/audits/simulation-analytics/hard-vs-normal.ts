import type { AiDiagnostics } from './ai-diagnostics'
import type { AiAnalyticsReport } from './analytics-report'
import { pct, ratio } from './figures'

export type ComparisonRow = {
  label: string
  hard: string | number
  normal: string | number
  /** Hard minus Normal. */
  difference: number
  /** `difference` as text. For the win rate, it is in percentage points. */
  delta: string
}

type Run = Pick<AiAnalyticsReport, 'totalGames' | 'playerWins' | 'enemyWins'>

function diffRow(label: string, hard: number, normal: number): ComparisonRow {
  const difference = hard - normal
  return { label, hard, normal, difference, delta: difference > 0 ? `+${difference}` : `${difference}` }
}

/**
 * Compares the two sides, or returns null unless one was Hard and the other Normal. Games without a winner
 * count as wins for neither.
 */
export function compareHardWithNormal(run: Run, { player, enemy }: AiDiagnostics): ComparisonRow[] | null {
  const sides = [
    { ...player, winRate: ratio(run.playerWins, run.totalGames) },
    { ...enemy, winRate: ratio(run.enemyWins, run.totalGames) },
  ]
  const hard = sides.find(({ profile }) => profile === 'hard')
  const normal = sides.find(({ profile }) => profile === 'normal')
  if (!hard || !normal) return null
  const difference = hard.winRate - normal.winRate
  return [
    {
      label: 'Win Rate',
      hard: pct(hard.winRate),
      normal: pct(normal.winRate),
      difference,
      delta: `${(difference * 100).toFixed(1)}pp`,
    },
    diffRow('Lethal Attempts', hard.lethalAttempts, normal.lethalAttempts),
    diffRow('Threat Removal', hard.threatRemovalDecisions, normal.threatRemovalDecisions),
    diffRow('Leader Pressure', hard.leaderPressureDecisions, normal.leaderPressureDecisions),
  ]
}
