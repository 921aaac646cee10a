import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import type { Control } from '@/lib/simulator/playtest/controls/control'
import { useDispatch } from '../playtest-context'

const TONES = { main: '', danger: 'text-bad', enemy: 'bg-bad/15 text-bad' }
const DOTS = { good: 'bg-good', warn: 'bg-warn', bad: 'bg-bad' }

/** For rows of many buttons: small for a mouse, and big enough for a finger. */
export const denseButtonClass =
  'pointer-fine:h-7 rounded-sm px-2.5 pointer-fine:px-2 text-xs pointer-fine:after:hidden'

type ControlButtonsProps = {
  controls: Control[]
  /** Applied to each button. */
  className?: string
  /** Runs after the command. */
  onDone?: () => void
}

export function ControlButtons({ controls, className, onDone }: ControlButtonsProps) {
  const dispatch = useDispatch()
  return controls.map(({ label, command, disabled, hint, tone, dot, isDevOnly }, position) => (
    <Button
      // biome-ignore lint/suspicious/noArrayIndexKey: labels change and repeat, and focus must stay in place
      key={position}
      size="sm"
      variant={tone === 'main' ? 'main' : 'plain'}
      title={hint}
      disabled={disabled}
      className={cn(
        'gap-1.5 px-3 active:scale-97',
        tone && TONES[tone],
        isDevOnly && 'pt-dev-only',
        className,
      )}
      onClick={() => {
        dispatch(command)
        onDone?.()
      }}
    >
      {dot && <span aria-hidden className={cn('size-2 shrink-0 rounded-full', DOTS[dot])} />}
      <span className="truncate">{label}</span>
    </Button>
  ))
}
