import { Suspense } from 'react'
import { lazyPart } from '@/components/ui/lazy-part'
import { Panel } from '@/components/ui/panel'
import { Spinner } from '@/components/ui/spinner'
import { cn } from '@/lib/base/cn'
import { formatExactTime } from '@/lib/base/format-date'
import { isAdminMode } from '@/lib/simulator/playtest/selectors'
import { usePlaytest } from '../playtest-context'

// Loaded separately, since only admins need them, and the test runner imports the headless game
const DatabaseHealthPanel = lazyPart(
  () => import('../diagnostics/DatabaseHealthPanel'),
  'DatabaseHealthPanel',
)
const AiTestRunnerPanel = lazyPart(() => import('../diagnostics/AiTestRunnerPanel'), 'AiTestRunnerPanel')

/** Renders only in admin mode. */
export function Diagnostics({ className }: { className?: string }) {
  if (!usePlaytest(isAdminMode)) return null
  return (
    <div className={cn('pt-dev-only flex flex-col gap-2.5', className)}>
      <AutoAiDebug />
      <Suspense fallback={<Spinner label="Loading diagnostics…" />}>
        <DatabaseHealthPanel />
        <AiTestRunnerPanel />
      </Suspense>
    </div>
  )
}

function AutoAiDebug() {
  const { isOn, isRunning, endedAt, lastDispatch } = usePlaytest((state) => ({
    isOn: state.preferences.autoAiAfterEnd,
    isRunning: state.aiThinking,
    endedAt: state.lastEndActionAt,
    lastDispatch: state.lastAutoAiDispatch,
  }))
  return (
    <Panel>
      <h2 className="text-sm">Auto AI Debug</h2>
      <ul className="font-mono text-ink-soft text-xs">
        <li>Auto AI: {isOn ? 'ON' : 'OFF'}</li>
        <li>End handler: unified</li>
        <li>AI running: {String(isRunning)}</li>
        <li>Last end action: {endedAt === null ? '—' : formatExactTime(endedAt)}</li>
        <li>Last auto AI dispatch: {lastDispatch}</li>
      </ul>
    </Panel>
  )
}
