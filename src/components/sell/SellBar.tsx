/*
 * Draws the fixed bar with a status line, a Back button and one main button. The main button has
 * no click handler in either of its forms: it is a submit button, so the surrounding form's submit
 * handler decides what happens next. Going back bypasses that form and is reported through
 * `onBack`.
 */
import { ChevronLeftIcon, ChevronRightIcon, SendIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { Spinner } from '@/components/ui/spinner'

type SellBarProps = {
  isFirst: boolean
  /**
   * On the last step, `missing` is still listed but doesn't disable the main button;
   * `isSubmitting` does.
   */
  isLast: boolean
  /**
   * Also disables Back, so the step can't be left through this bar during a submission.
   */
  isSubmitting: boolean
  /** What the step still needs before it can be left. */
  missing: string[]
  onBack: () => void
}

/** The way through the steps, above the tabs in reach of a thumb. Its main button submits the form around it. */
export function SellBar({ isFirst, isLast, isSubmitting, missing, onBack }: SellBarProps) {
  // With `['Title', 'Price']` the line reads "Still needed: Title, Price". With nothing missing it
  // has no content, and `empty:hidden` removes it.
  return (
    <div className="fixed inset-x-0 bottom-0 z-30 border-line border-t bg-ground pb-safe-16">
      <div className="mx-auto grid max-w-3xl grid-cols-[minmax(auto,1fr)_2fr] *:px-3 gap-2.5 px-4 py-2.5">
        <p
          role="status"
          className="col-span-2 truncate text-center text-ink-soft text-sm empty:hidden"
          id="sell-missing"
        >
          {missing.length > 0 && `Still needed: ${missing.join(', ')}`}
        </p>
        <Button variant="ghost" disabled={isFirst || isSubmitting} onClick={onBack}>
          <ChevronLeftIcon aria-hidden />
          Back
        </Button>
        {isLast ? (
          <Button type="submit" variant="main" disabled={isSubmitting}>
            {isSubmitting ? <Spinner /> : <SendIcon aria-hidden />}
            {isSubmitting ? 'Submitting…' : 'Submit for Approval'}
          </Button>
        ) : (
          <Button
            type="submit"
            variant="main"
            disabled={missing.length > 0}
            aria-describedby={missing.length > 0 ? 'sell-missing' : undefined}
          >
            Next
            <ChevronRightIcon aria-hidden />
          </Button>
        )}
      </div>
    </div>
  )
}
