import { cn } from '@/lib/base/cn'
import { describeStep } from '@/lib/simulator/effect-text/describe'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'
import type { StepOutcome } from '@/lib/simulator/playtest/effects/effect-state'
import { OUTCOME_META, summarySentence, summaryTone } from '@/lib/simulator/playtest/effects/outcomes'

const TONES = { good: 'text-good', warn: 'text-warn', bad: 'text-bad', neutral: 'text-ink-soft' }

export function ResolutionSummary({ steps, outcomes }: { steps: GuidedStep[]; outcomes: StepOutcome[] }) {
  return (
    <>
      <p role="status" className={cn('font-semibold', TONES[summaryTone(outcomes)])}>
        {summarySentence(outcomes)}
      </p>
      <ol className="flex flex-col gap-1 text-sm">
        {steps.map((step, index) => {
          const { label, tone } = OUTCOME_META[outcomes[index] ?? 'skipped']
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: a step is identified by its position
            <li key={index}>
              {index + 1}. {describeStep(step)}{' '}
              <span className={cn('whitespace-nowrap', TONES[tone])}>— {label}</span>
            </li>
          )
        })}
      </ol>
    </>
  )
}
