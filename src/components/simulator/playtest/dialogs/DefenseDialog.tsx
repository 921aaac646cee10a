import { ShieldIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Chip } from '@/components/ui/chip'
import { DialogBody, DialogFooter } from '@/components/ui/dialog'
import { cn } from '@/lib/base/cn'
import { describeDefense } from '@/lib/simulator/playtest/defense-options'
import type { DefenseRequest } from '@/lib/simulator/playtest/state'
import { Caption } from '../controls/Caption'
import { useDispatch, usePlaytest } from '../playtest-context'
import { BoardDialog } from './BoardDialog'

type Defense = ReturnType<typeof describeDefense>

/** On a dialog's background, a chip's thin border alone is hardly visible. */
const chipClass = 'not-aria-pressed:bg-surface not-aria-pressed:text-ink'

export function DefenseDialog() {
  const dispatch = useDispatch()
  const state = usePlaytest((all) => all)
  const request = state.pendingDefense
  if (!request) return null
  const defense = describeDefense(state, request)
  const accept = () => dispatch({ type: 'submitPlayerDefense', answer: 'accept' })
  return (
    <BoardDialog
      title={
        <span className="flex items-center gap-2">
          <ShieldIcon aria-hidden className="size-5 text-gold" />
          Defend Attack
        </span>
      }
      description={`Enemy ${request.attackerName} attacks ${request.targetName} for ${request.attackerPower}.`}
      onClose={accept}
    >
      <DialogBody className="short:flex-row">
        <Standing request={request} defense={defense} life={state.boards.player.life.length} />
        <div className="flex min-w-0 flex-1 flex-col gap-3">
          <Blockers {...defense} />
          <Counters counters={defense.counters} selected={state.defSelectedCounters} />
        </div>
      </DialogBody>
      <DialogFooter className="max-sm:flex-col">
        <Button
          variant="main"
          className="sm:grow-2!"
          disabled={!defense.blocker && defense.counterTotal === 0}
          onClick={() => dispatch({ type: 'submitPlayerDefense', answer: 'defend' })}
        >
          {defendLabel(defense)}
        </Button>
        <Button onClick={accept}>Accept Hit</Button>
      </DialogFooter>
    </BoardDialog>
  )
}

function defendLabel({ blocker, counterTotal, wins }: Defense): string {
  if (blocker) return `Block with ${blocker.name}${counterTotal > 0 ? ` (+${counterTotal})` : ''}`
  if (counterTotal === 0) return 'Select Counter Cards'
  return `Counter (+${counterTotal}) — ${wins ? 'Block' : 'Insufficient'}`
}

function forecast({ blocker, wins, missing }: Defense): string {
  if (wins) return 'Defense exceeds attack — attack will be blocked.'
  if (!blocker) return `Need at least +${missing} more counter to block.`
  return `Attack will be blocked, but ${blocker.name} is K.O.'d without +${missing} more counter.`
}

function Standing({ request, defense, life }: { request: DefenseRequest; defense: Defense; life: number }) {
  const { defender, wins } = defense
  return (
    <div className="flex short:w-48 shrink-0 flex-col gap-2">
      <div className="flex flex-wrap gap-1.5 empty:hidden">
        {request.attackerUnblockable && <Badge tone="bad">[Unblockable]</Badge>}
        {request.attackerDoubleAttack && <Badge tone="bad">[Double Attack]</Badge>}
        {request.attackerBanish && <Badge tone="bad">[Banish]</Badge>}
      </div>
      <div className="rounded-md bg-surface px-3 py-2">
        {/* Life is shown here, since the dialog hides the board, and players need it to decide */}
        <Caption className="flex justify-between">
          Defender <span>Life {life}</span>
        </Caption>
        <p className="truncate font-semibold">{defender.name}</p>
        <p className={cn('price text-lg', wins && 'text-good')}>Defense: {defense.defense}</p>
        <p className="text-ink-soft text-xs">
          base {defender.power} + counter {defense.counterTotal}
        </p>
      </div>
      <p role="status" className={cn('text-sm', wins ? 'text-good' : 'text-warn')}>
        {forecast(defense)}
      </p>
    </div>
  )
}

function Blockers({ blockers, blocker }: Defense) {
  const dispatch = useDispatch()
  if (blockers.length === 0) return null
  return (
    <section aria-label="Blockers" className="flex flex-col gap-1.5">
      <Caption>Active Blockers (redirect attack)</Caption>
      <div className="flex flex-wrap gap-2">
        {blockers.map(({ uid, name, power }) => (
          <Chip
            key={uid}
            title="Rest this blocker to take the hit instead"
            className={chipClass}
            selected={uid === blocker?.uid}
            onClick={() => dispatch({ type: 'toggleDefenseBlocker', uid })}
          >
            {name} · {power}
          </Chip>
        ))}
      </div>
      <p className="text-ink-soft text-xs">Selecting a blocker rests it and redirects the attack.</p>
    </section>
  )
}

function Counters({ counters, selected }: { counters: Defense['counters']; selected: string[] }) {
  const dispatch = useDispatch()
  return (
    <section aria-label="Counters" className="flex flex-col gap-1.5 pb-1.5">
      <Caption>Counter Cards in Your Hand</Caption>
      {counters.length === 0 && <p className="text-ink-soft text-sm italic">No counter cards in hand.</p>}
      <div className="flex flex-wrap gap-2">
        {counters.map(({ uid, name, value }) => (
          <Chip
            key={uid}
            data-card-uid={uid}
            className={cn(chipClass, 'select-none short:px-2.5 short:text-xs')}
            selected={selected.includes(uid)}
            onClick={() => dispatch({ type: 'toggleDefenseCounter', uid })}
          >
            +{value} · {name}
          </Chip>
        ))}
      </div>
    </section>
  )
}
