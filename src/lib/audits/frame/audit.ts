import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import type { AuditFile } from './audit-files'
import type { StoredAs } from './report-store'
import type { Tone } from './tone'

/** A toast about a run. */
export type Notice = { kind: 'success' | 'warning' | 'error'; text: string }

export const success = (text: string): Notice => ({ kind: 'success', text })
export const warning = (text: string): Notice => ({ kind: 'warning', text })
export const failure = (text: string): Notice => ({ kind: 'error', text })

export type Progress = { done: number; total: number; phase?: string }

/** What the runner offers to a running job. */
export interface Run {
  /** Aborted by "Cancel", after which the report covers what was examined, and by leaving the panel. */
  signal: AbortSignal
  setProgress(done: number, total?: number, phase?: string): void
  /** Lets the page render. Aborts the run if the panel was left meanwhile. */
  pause(): Promise<void>
  /** Whole milliseconds since the button was clicked. */
  elapsedMs(): number
  /** The panel's current report of another audit. */
  reportOf<Report>(audit: Job<never, unknown, Report>): Report | null
}

/** Something that the runner can run. `Options` are the panel's choices at the start of the run. */
export interface Job<Options = unknown, Input = unknown, Report = unknown> {
  /** Without `busy` the label stays while the job runs. */
  button: { label: string; busy?: string; isPrimary?: boolean }
  /** Where the browser saves the report. Without it, the report exists only while the panel is open. */
  storage?: StoredAs
  /** Returns a reason not to start, which is shown in a toast. */
  refuse?(options: Options): Notice | undefined
  /** Does everything asynchronous: catalogues, lookups, games. `showSoFar` shows a preliminary report. */
  load(options: Options, run: Run, showSoFar?: (input: Input) => void): Input | Promise<Input>
  /** Pure. */
  build(input: Input, now: Date): Report
  toast(report: Report, run: Run): Notice
  /** The toast's text for an error without a message, or a function that words every error. */
  failureText: string | ((message: string) => string)
  /** What the browser's console logs before the error. */
  failureLog?: string
}

/** A job whose report has its own section and files. */
export interface Audit<Options = unknown, Input = unknown, Report = unknown>
  extends Job<Options, Input, Report> {
  /** The text above the progress bar. Without it, an audit shows only its busy button. */
  progressText?(options: Options): string
  title: string
  icon?: LucideIcon
  /** Shown instead of the section before the first run. */
  empty?: ReactNode
  /** The edge of the section's card. */
  tone?: Tone
  /** Shown above the card, or, in a panel of its own, above the buttons of its files. */
  summary?(report: Report): ReactNode
  /** Beside the title. */
  badges?(report: Report): ReactNode
  /** Small, under the title. */
  description?(report: Report): ReactNode
  /** In the card. */
  screen(report: Report): ReactNode
  /** Further cards below it. */
  below?(report: Report): ReactNode
  files?: AuditFile<Report>[]
  /** A button that deletes the report. `onClear` first deletes what else belongs to it. */
  clearing?: { label: string; toast: string; onClear?(): void }
}

export const defineAudit = <Options, Input, Report>(audit: Audit<Options, Input, Report>) => audit
