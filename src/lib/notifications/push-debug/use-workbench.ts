import { useRouter } from '@tanstack/react-router'
import { useEffect, useRef, useState } from 'react'
import { messageOf } from '@/lib/base/message-of'
import type { DebugAction } from './debug-actions'
import type { Findings, Workbench } from './workbench'

const LOG_LINES = 50

/** Runs one debug action at a time and collects the findings. */
export function useWorkbench() {
  const router = useRouter()
  const [findings, setFindings] = useState<Findings>({})
  const [running, setRunning] = useState<string | null>(null)
  // A second click can arrive before the buttons are rendered as disabled.
  const isBusy = useRef(false)
  const listeners = useRef<(() => void)[]>([])
  useEffect(
    () => () => {
      for (const remove of listeners.current.splice(0)) remove()
    },
    [],
  )

  const bench: Workbench = {
    router,
    note: (found) => setFindings((known) => ({ ...known, ...found })),
    flowLog: (message, forConsole = message) => {
      const line = `[${new Date().toISOString()}] ${message}`
      setFindings((known) => ({ ...known, flowLog: [...(known.flowLog ?? []), line].slice(-LOG_LINES) }))
      console.log('[push-debug]', forConsole)
    },
    keep: (remove) => listeners.current.push(remove),
  }

  async function guard({ name, run }: DebugAction) {
    if (isBusy.current) return
    isBusy.current = true
    setRunning(name)
    try {
      await run(bench)
    } catch (error) {
      bench.note({ resultLine: `${name} error: ${messageOf(error)}` })
    } finally {
      isBusy.current = false
      setRunning(null)
    }
  }

  return { findings, running, guard }
}
