import { type Notice, type Run, warning } from '@/lib/audits/frame/audit'
import type { Tone } from '@/lib/audits/frame/tone'

/** Returns null if nothing was checked, which is neither a perfect score nor a failure. */
export const scoreOf = (passed: number, checked: number) =>
  checked === 0 ? null : Math.round((passed / checked) * 100)

const BANDS: [from: number, grade: string, tone: Tone][] = [
  [100, 'Perfect', 'good'],
  [95, 'Production Ready', 'good'],
  [90, 'Good', 'gold'],
  [80, 'Warning', 'warn'],
  [0, 'Critical', 'bad'],
]

export function scoreBand(score: number) {
  const [, grade, tone] = BANDS.find(([from]) => score >= from)!
  return { grade, tone }
}

/** Returns the toast for the end of a run. It mentions if nothing was checked or the run was cancelled. */
export function conclude(run: Pick<Run, 'signal'>, checked: number, verdict: Notice): Notice {
  const notice = checked === 0 ? warning('Nothing was checked.') : verdict
  return run.signal.aborted ? { ...notice, text: `Cancelled: ${notice.text}` } : notice
}
