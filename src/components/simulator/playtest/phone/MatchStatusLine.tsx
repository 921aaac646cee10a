import { Button } from '@/components/ui/button'
import { cn } from '@/lib/base/cn'
import { useDispatch, usePlaytest } from '../playtest-context'
import { ActivateMainLauncher } from '../sections/ActivateMainLauncher'
import { useAttackerName } from '../table/use-attacker-name'

/**
 * Fills the free end of the player's strip: with the attack that needs a target, else with the last line of
 * the log and the `ActivateMainLauncher`.
 */
export function MatchStatusLine() {
  const dispatch = useDispatch()
  const attackerName = useAttackerName()
  // Skips the computer's reports, which have many lines
  const news = usePlaytest((state) => state.battleLog.find(({ text }) => !text.includes('\n')))
  const lineClass = 'line-clamp-2 min-w-0 flex-1 text-2xs leading-tight'
  return (
    <div className="flex h-full min-w-0 flex-1 items-center gap-2 pr-1">
      {attackerName ? (
        <>
          <p role="status" className={cn(lineClass, 'text-gold-light')}>
            {attackerName} is attacking — tap a glowing enemy card.
          </p>
          <Button size="sm" onClick={() => dispatch({ type: 'cancelAttacker' })}>
            Cancel
          </Button>
        </>
      ) : (
        <>
          <p role="status" className={cn(lineClass, news?.side === 'enemy' ? 'text-bad' : 'text-ink-soft')}>
            {news?.text}
          </p>
          <ActivateMainLauncher className="h-full" />
        </>
      )}
    </div>
  )
}
