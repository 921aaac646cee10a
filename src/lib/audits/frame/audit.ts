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

/** What the runner provides to a running job. */
export interface Run {
  /**
   * Aborted if the user clicks "Cancel" or leaves the panel. After "Cancel", the report covers what was
   * examined so far.
   */
  signal: AbortSignal
  setProgress(done: number, total?: number, phase?: string): void
  /** Lets the page render. Throws if the user has left the panel, which ends the run. */
  pause(): Promise<void>
  /** Whole milliseconds since the button was clicked. */
  elapsedMs(): number
  /** Returns the panel's current report from another audit. */
  reportOf<Report>(audit: Job<never, unknown, Report>): Report | null
}

/** A task for the runner. `Options` are the panel's choices at the start of the run. */
export interface Job<Options = unknown, Input = unknown, Report = unknown> {
  /** `busy` replaces the label while the job runs. */
  button: { label: string; busy?: string; isPrimary?: boolean }
  /** Where the browser saves the report. Without it, the report exists only while the panel is open. */
  storage?: StoredAs
  /** Returns a reason not to start, which is shown in a toast. */
  refuse?(options: Options): Notice | undefined
  /** Does all asynchronous work: catalogues, lookups, games. `showSoFar` shows a preliminary report. */
  load(options: Options, run: Run, showSoFar?: (input: Input) => void): Input | Promise<Input>
  /** Turns the loaded input into the report, without side effects. */
  build(input: Input, now: Date): Report
  toast(report: Report, run: Run): Notice
  /** The toast's text for errors without a message, or a function that returns the text for every error. */
  failureText: string | ((message: string) => string)
  /** Logged to the browser's console before the error. */
  failureLog?: string
}

/** A job whose report has its own section and files. */
export interface Audit<Options = unknown, Input = unknown, Report = unknown>
  extends Job<Options, Input, Report> {
  /** The text above the progress bar of the Effect Coverage tab, which shows no bar without it. */
  progressText?(options: Options): string
  title: string
  icon?: LucideIcon
  /** Shown instead of the section before the first run. */
  empty?: ReactNode
  /** The colour of the card's edge. */
  tone?: Tone
  /** Shown above the card or, if the audit has a panel of its own, above the download buttons. */
  summary?(report: Report): ReactNode
  /** Shown beside the title. */
  badges?(report: Report): ReactNode
  /** Shown in small type under the title. */
  description?(report: Report): ReactNode
  /** The content of the card. */
  screen(report: Report): ReactNode
  /** Further cards, shown below the first. */
  below?(report: Report): ReactNode
  files?: AuditFile<Report>[]
  /** A button that deletes the report. `onClear` runs first and deletes related data. */
  clearing?: { label: string; toast: string; onClear?(): void }
}

export const defineAudit = <Options, Input, Report>(audit: Audit<Options, Input, Report>) => audit
