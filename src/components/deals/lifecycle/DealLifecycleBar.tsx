import { CheckIcon, CircleXIcon } from 'lucide-react'
import { cn } from '@/lib/base/cn'
import { type Deal, indexFor, STEPS } from '@/lib/deals/lifecycle/deal-states'

export function DealLifecycleBar({ deal }: { deal: Deal }) {
  if (deal.state === 'cancelled') {
    return (
      <p className="flex gap-2 text-bad text-sm">
        <CircleXIcon aria-hidden className="size-4.5 shrink-0" />
        <span className="wrap-anywhere">Cancelled{deal.cancel_reason && ` — ${deal.cancel_reason}`}</span>
      </p>
    )
  }
  const active = indexFor(deal.state)
  return (
    <ol aria-label="Steps" className="grid grid-cols-4">
      {STEPS.map(({ key, label }, index) => (
        <li
          key={key}
          aria-current={index === active ? 'step' : undefined}
          className={cn(
            'relative grid content-start justify-items-center gap-1 text-center text-2xs',
            index === active ? 'font-semibold' : 'text-ink-faint',
          )}
        >
          <StepMark number={index + 1} isDone={index < active} isCurrent={index === active} />
          {label}
          {index < STEPS.length - 1 && (
            <span
              className={cn(
                'absolute top-3 left-1/2 ml-4.5 h-px w-[calc(100%-2.25rem)]',
                index < active ? 'bg-good' : 'bg-line',
              )}
            />
          )}
        </li>
      ))}
    </ol>
  )
}

function StepMark({ number, isDone, isCurrent }: { number: number; isDone: boolean; isCurrent: boolean }) {
  return (
    <span
      className={cn(
        'relative grid size-6 place-items-center rounded-full font-bold text-xs',
        isDone ? 'bg-good/16 text-good' : isCurrent ? 'bg-gold text-on-gold' : 'bg-ink/9 text-ink-soft',
      )}
    >
      {isCurrent && <span className="absolute -inset-1 animate-pulse rounded-full border-2 border-gold/45" />}
      {isDone ? <CheckIcon role="img" aria-label="Done" className="size-3.5" strokeWidth={3} /> : number}
    </span>
  )
}
