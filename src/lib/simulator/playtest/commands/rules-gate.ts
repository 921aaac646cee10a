import { applyMode, isActionLegal, type LegalityResult, type RulesAction } from '@/lib/dozad-rules'
import { logBattle, notify, type Table } from '../table'
import type { Command } from './command'

const MAX_AUDIT_ENTRIES = 50

export function pushAudit(
  table: Table,
  action: string,
  { allowed, severity, code, reason }: LegalityResult,
): void {
  const id = table.state.auditCount + 1
  const entry = { id, at: table.chance.now(), action, allowed, severity, code, reason }
  table.set({ auditCount: id, auditLog: [entry, ...table.state.auditLog].slice(0, MAX_AUDIT_ENTRIES) })
}

export function clearAuditLog(table: Table): void {
  table.set({ auditLog: [] })
}

type RuleOptions = {
  /** Records the check in the audit log, but shows no toast. */
  silent?: boolean
  onOverride?: Command
}

/** Applies the rules mode to a check, notifies the player, and returns whether the action may go ahead. */
export function runRule(
  table: Table,
  check: LegalityResult,
  { silent, onOverride }: RuleOptions = {},
): boolean {
  const result = applyMode(check, table.state.preferences.rulesMode)
  table.set(result.allowed ? { lastValidation: result } : { lastValidation: result, lastBlocked: result })
  pushAudit(table, result.code, result)
  if (silent) return result.allowed

  if (!result.allowed) {
    const command: Command | undefined = onOverride && { type: 'overrideRule', result, command: onOverride }
    const action = command && result.canOverride ? { label: 'Override', command } : undefined
    notify(table, 'error', result.reason, { action })
  } else if (result.severity === 'warning') notify(table, 'warning', result.reason)
  return result.allowed
}

export function overrideRule(
  table: Table,
  { result, command }: { result: LegalityResult; command: Command },
): void {
  table.set({ overrideCount: table.state.overrideCount + 1 })
  pushAudit(table, `${result.code} (override)`, { ...result, allowed: true, severity: 'warning' })
  table.run(command)
}

/** Like `runRule`, but for the computer opponent: shows no toast and offers no override. */
export function aiCheck(table: Table, label: string, action: RulesAction): boolean {
  const result = applyMode(isActionLegal(action), table.state.preferences.rulesMode)
  pushAudit(table, `[ai] ${label}`, result)
  if (!result.allowed) logBattle(table, `skipped ${label} — ${result.reason}`, 'phase', 'enemy')
  return result.allowed
}
