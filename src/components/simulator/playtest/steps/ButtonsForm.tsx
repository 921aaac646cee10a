import { Button } from '@/components/ui/button'
import type { ButtonsDialog, StepButton } from '@/lib/simulator/playtest/effects/steps/step-dialog'
import { useDispatch } from '../playtest-context'

export function ButtonsForm({ intro, quote, empty, buttons, note }: Omit<ButtonsDialog, 'form'>) {
  return (
    <>
      <StepIntro text={intro} />
      {quote && <blockquote className="border-gold/55 border-l-2 pl-3 text-sm italic">{quote}</blockquote>}
      {empty && <EmptyTargets label={empty} />}
      <StepButtons buttons={buttons} />
      {note && <p className="text-sm text-warn">{note}</p>}
    </>
  )
}

export function StepIntro({ text }: { text: string | undefined }) {
  return text && <p className="short:text-xs text-ink-soft text-sm">{text}</p>
}

function EmptyTargets({ label }: { label: string }) {
  return <p className="text-ink-soft text-sm italic">{label}</p>
}

/** A step's buttons. They stay visible while a long list scrolls above them. */
export function StepButtons({ buttons = [] }: { buttons?: StepButton[] }) {
  const dispatch = useDispatch()
  if (buttons.length === 0) return null
  return (
    <div className="sticky -bottom-1 -my-1 flex flex-wrap gap-2 bg-raised py-1 shadow-[0_0.5rem_0_var(--color-raised)]">
      {buttons.map(({ label, answer, disabled, isSecondary }, index) => (
        <Button
          // biome-ignore lint/suspicious/noArrayIndexKey: a label may count the chosen cards
          key={index}
          variant={isSecondary ? 'ghost' : 'main'}
          disabled={disabled}
          className="short:min-h-11 max-w-full grow px-3"
          onClick={() => dispatch({ type: 'resolveStep', ...answer })}
        >
          {label}
        </Button>
      ))}
    </div>
  )
}
