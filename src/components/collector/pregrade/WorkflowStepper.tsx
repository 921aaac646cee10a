/*
 * Draws the four workflow steps as an ordered list and works out from the current phase which are
 * done, active or still pending. The phase becomes a number of finished steps, and each step
 * compares its index with it to pick its colours, its number or tick, and the line to the next
 * step.
 */
import { CheckIcon } from 'lucide-react'
import { cn } from '@/lib/base/cn'
import type { Phase } from '@/lib/collector/pregrade/page/workflow'

const STEPS = ['Detect', 'Adjust', 'Confirm', 'Analyze']

const LOOKS = {
  done: { text: 'text-good', number: 'bg-good/15', connector: 'bg-good' },
  active: {
    text: 'text-gold-light',
    number: 'animate-beckon bg-gold/20 [--beckon:var(--color-gold)]',
    connector: 'bg-gold',
  },
  pending: { text: 'text-ink-faint', number: 'bg-ink/6', connector: 'bg-line' },
}

export function WorkflowStepper({ phase, bothConfirmed }: { phase: Phase; bothConfirmed: boolean }) {
  // The count is also the index of the active step. While refining, confirming both sides raises
  // it from 1 to 2, so "Adjust" gets its tick and "Confirm" becomes active. At 4 no index matches,
  // so all steps are done.
  const doneCount = { idle: 0, detecting: 0, refining: bothConfirmed ? 2 : 1, analyzing: 3, analyzed: 4 }[
    phase
  ]
  return (
    <ol aria-label="Steps" className="grid grid-cols-4">
      {STEPS.map((step, at) => {
        const state = at < doneCount ? 'done' : at === doneCount ? 'active' : 'pending'
        const look = LOOKS[state]
        return (
          <li
            key={step}
            aria-current={state === 'active' ? 'step' : undefined}
            className={cn('relative grid justify-items-center gap-1 font-semibold text-xs', look.text)}
          >
            <span className={cn('grid size-7 place-items-center rounded-full', look.number)}>
              {state === 'done' ? <CheckIcon role="img" aria-label="Done" className="size-4" /> : at + 1}
            </span>
            {step}
            {at < STEPS.length - 1 && (
              <span
                className={cn(
                  'absolute top-3.5 left-[calc(50%+1.25rem)] h-px w-[calc(100%-2.5rem)]',
                  look.connector,
                )}
              />
            )}
          </li>
        )
      })}
    </ol>
  )
}
