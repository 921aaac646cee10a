import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import type { AuditFile } from './audit-files'
import type { StoredAs } from './report-store'
import type { Tone } from './tone'

/** What a run tells in a toast. */
export type Notice = { kind: 'success' | 'warning' | 'error'; text: string }

export const success = (text: string): Notice => ({ kind: 'success', text })
export const warning = (text: string): Notice => ({ kind: 'warning', text })
export const failure = (text: string): Notice => ({ kind: 'error', text })

export type Progress = { done: number; total: number; phase?: string }

/** What the runner offers to the run under way. */
export interface Run {
  /** Raised by "Cancel", after which the report covers what was examined, and by leaving the panel. */
  signal: AbortSignal
  setProgress(done: number, total?: number, phase?: string): void
  /** Lets the page draw. Ends the run when the panel was left meanwhile. */
  pause(): Promise<void>
  /** Whole milliseconds since the button was pressed. */
  elapsedMs(): number
  /** The report that the panel holds of another audit. */
  reportOf<Report>(audit: Job<never, unknown, Report>): Report | null
}

/** Something that the runner can run. `Options` are the panel's choices, as they were when the run started. */
export interface Job<Options = unknown, Input = unknown, Report = unknown> {
  /** Without `busy` the label stays while the job runs. */
  button: { label: string; busy?: string; isPrimary?: boolean }
  /** Without it the report lives in the panel's memory only. */
  storage?: StoredAs
  /** A reason not to start: it is shown, and nothing changes. */
  refuse?(options: Options): Notice | undefined
  /** All that waits: catalogues, lookups, games. What it hands to `showSoFar` is the report until the run ends. */
  load(options: Options, run: Run, showSoFar?: (input: Input) => void): Input | Promise<Input>
  /** Pure. */
  build(input: Input, now: Date): Report
  toast(report: Report, run: Run): Notice
  /** The text for a failure that has no message of its own, or what to make of its message. */
  failureText: string | ((message: string) => string)
  /** The console's line for a failure, before the error. */
  failureLog?: string
}

/** A job with a section that shows its report, and files of it. */
export interface Audit<Options = unknown, Input = unknown, Report = unknown>
  extends Job<Options, Input, Report> {
  /** Above the progress bar. An audit without it shows only its busy button. */
  progressText?(options: Options): string
  title: string
  icon?: LucideIcon
  /** Stands in the section's place before the first run. */
  empty?: ReactNode
  /** The edge of the section's card. */
  tone?: Tone
  /** Above the card; in a panel of its own, above the buttons of its files. */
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
  /** A button that drops the report, after `onClear` has dropped whatever else goes with it. */
  clearing?: { label: string; toast: string; onClear?(): void }
}

export const defineAudit = <Options, Input, Report>(audit: Audit<Options, Input, Report>) => audit
