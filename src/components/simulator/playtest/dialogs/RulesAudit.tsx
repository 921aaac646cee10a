/*
 * Two sections about the rules checks, for use inside another dialog. `RulesDebug` shows the
 * current mode and the latest results to admins, and `RulesAudit` lists the logged checks for
 * everyone and can clear them. Both just read what the store has recorded and check no rules
 * themselves.
 */
import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { formatExactTime } from '@/lib/base/format-date'
import { isAdminMode } from '@/lib/simulator/playtest/selectors'
import type { AuditEntry } from '@/lib/simulator/playtest/state'
import { ScrollList } from '../controls/ScrollList'
import { useDispatch, usePlaytest } from '../playtest-context'

export function RulesDebug() {
  const { adminMode, mode, overrides, last, blocked } = usePlaytest((state) => ({
    adminMode: isAdminMode(state),
    mode: state.preferences.rulesMode,
    overrides: state.overrideCount,
    last: state.lastValidation,
    blocked: state.lastBlocked,
  }))
  // The hook above has to run before this return, as React needs the same hooks at each render.
  if (!adminMode) return null
  return (
    <section>
      <h3>Rules Debug</h3>
      <ul className="font-mono text-ink-soft text-xs">
        <li>mode: {mode}</li>
        <li>overrides: {overrides}</li>
        <li>last: {last ? `${last.code} (${last.severity})` : '—'}</li>
        <li>blocked: {blocked ? `${blocked.code} — ${blocked.reason}` : '—'}</li>
      </ul>
    </section>
  )
}

/**
 * Entries appear in the order of `auditLog`, with no sorting here. The words "newest first"
 * therefore hold only as long as the store puts new entries at the front.
 */
export function RulesAudit() {
  const dispatch = useDispatch()
  const entries = usePlaytest((state) => state.auditLog)
  return (
    <section>
      <div className="flex items-center justify-between">
        <h3>Rules Audit</h3>
        <Button size="sm" variant="quiet" onClick={() => dispatch({ type: 'clearAuditLog' })}>
          Clear
        </Button>
      </div>
      <p className="mb-2 text-ink-soft text-sm">Recent action legality checks (newest first).</p>
      {entries.length === 0 ? (
        <p className="text-ink-soft text-sm italic">No actions logged yet.</p>
      ) : (
        <ScrollList aria-label="Rules Audit">
          {entries.map((entry) => (
            <AuditRow key={entry.id} {...entry} />
          ))}
        </ScrollList>
      )}
    </section>
  )
}

/**
 * `allowed` decides before `severity` does: an allowed entry with severity `warning` reads WARN on
 * a green row, but a refused one reads REJECT on a red row whatever its severity.
 */
function AuditRow({ allowed, severity, action, at, code, reason }: AuditEntry) {
  const passed = severity === 'warning' ? 'WARN' : 'OK'
  return (
    <li className={cn('wrap-anywhere rounded-sm px-2 py-1', allowed ? 'bg-good/8' : 'bg-bad/8')}>
      <p className="flex gap-2">
        <b className={cn('shrink-0', allowed ? 'text-good' : 'text-bad')}>{allowed ? passed : 'REJECT'}</b>
        <span className="flex-1">{action}</span>
        <span className="shrink-0 text-ink-soft">{formatExactTime(at)}</span>
      </p>
      <p className="text-ink-soft">
        {code} — {reason}
      </p>
    </li>
  )
}
