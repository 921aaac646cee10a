import { ChevronLeftIcon, ChevronRightIcon, SendIcon } from 'lucide-react'
import { BottomBar } from '@/components/ui/bottom-bar'
import { Button } from '@/components/ui/button'
import { STEPS } from './steps'

type SellBarProps = {
  step: number
  isSubmitting: boolean
  /** What the seller still has to fill in. Until then, "Next" is disabled. */
  missing: string[]
  onBack: () => void
}

/** The buttons to go through the steps. The main one submits the form around it. */
export function SellBar({ step, isSubmitting, missing, onBack }: SellBarProps) {
  return (
    <BottomBar>
      <div id="sell-missing" role="status" className="col-span-2 grid empty:hidden">
        {missing.length > 0 && (
          <button
            type="button"
            className="touch-target min-w-0 text-ink-soft text-sm hover:text-ink"
            onClick={(event) => showMissing(event.currentTarget.form)}
          >
            <span className="block truncate">Still needed: {missing.join(', ')}</span>
          </button>
        )}
      </div>
      <Button variant="ghost" disabled={step === 0 || isSubmitting} onClick={onBack}>
        <ChevronLeftIcon aria-hidden />
        Back
      </Button>
      {step === STEPS.length - 1 ? (
        <Button type="submit" variant="main" busy={isSubmitting} busyLabel="Submitting…">
          <SendIcon aria-hidden className="max-[22rem]:hidden" />
          Submit for Approval
        </Button>
      ) : (
        <Button
          // The key renders a new button in every step, so that a double tap only goes one step further.
          key={step}
          type="submit"
          variant="main"
          disabled={missing.length > 0}
          aria-describedby={missing.length > 0 ? 'sell-missing' : undefined}
        >
          Next
          <ChevronRightIcon aria-hidden />
        </Button>
      )}
    </BottomBar>
  )
}

/**
 * Scrolls to the first missing field, which may be far down in a long step. The second selector is for a
 * search box that contains text but no chosen card, and for a missing photo, which has no field.
 */
function showMissing(form: HTMLFormElement | null) {
  const controls = form?.querySelectorAll<HTMLInputElement>('[aria-required], [required]') ?? []
  const open =
    [...controls].find(({ value }) => !value) ??
    form?.querySelector<HTMLElement>('[role=combobox], [data-missing]')
  open?.scrollIntoView({ block: 'center', behavior: 'smooth' })
  open?.focus({ preventScroll: true })
}
