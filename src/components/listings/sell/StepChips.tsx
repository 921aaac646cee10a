import { CheckIcon } from 'lucide-react'
import { cn } from '@/lib/base/cn'
import { STEPS } from './steps'

/** Shows the current step. Earlier steps can be opened again. */
export function StepChips({ step, onOpen }: { step: number; onOpen: (step: number) => void }) {
  return (
    <ol className="grid grid-cols-6 gap-1.5">
      {STEPS.map(({ key, label, icon }, place) => {
        const Icon = place < step ? CheckIcon : icon
        return (
          <li key={key}>
            <button
              type="button"
              aria-current={place === step ? 'step' : undefined}
              aria-disabled={place > step}
              onClick={() => place < step && onOpen(place)}
              className={cn(
                'flex h-11 w-full items-center justify-center gap-1.5 rounded-md font-semibold text-sm',
                place < step && 'text-gold hover:bg-gold/10',
                place === step && 'bg-gold/16 text-gold-light inset-ring inset-ring-gold/55',
                place > step && 'cursor-not-allowed! text-ink-faint opacity-60',
              )}
            >
              <Icon aria-hidden className="size-4.5 shrink-0" />
              <span className="sr-only md:not-sr-only">{label}</span>
            </button>
          </li>
        )
      })}
    </ol>
  )
}
