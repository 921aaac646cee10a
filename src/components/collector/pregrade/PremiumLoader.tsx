import { useEffect, useState } from 'react'
import { Panel } from '@/components/ui/panel'
import { ProgressSteps } from '@/components/ui/progress-steps'
import { Spinner } from '@/components/ui/spinner'

const STEP_TIME = 1400

/**
 * Shown during a long request. The steps follow a timer, not the real progress, so screen readers only
 * announce the title.
 */
export function PremiumLoader({ title, steps }: { title: string; steps: string[] }) {
  const [current, setCurrent] = useState(0)
  useEffect(() => {
    const timer = setInterval(() => setCurrent((step) => (step + 1) % steps.length), STEP_TIME)
    return () => clearInterval(timer)
  }, [steps.length])

  return (
    <Panel className="grid justify-items-center gap-1 py-8 text-center">
      <Spinner className="mb-2 size-7 text-gold" />
      <p role="status" className="font-semibold">
        {title}…
      </p>
      <div aria-hidden className="grid w-full justify-items-center gap-3">
        <p className="text-ink-soft text-sm">{steps[current]}</p>
        <ProgressSteps current={current + 1} total={steps.length} className="w-48" />
      </div>
    </Panel>
  )
}
