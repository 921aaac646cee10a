import { Button } from '@/components/ui/button'
import { MAX_DON } from '@/data/starter-decks'
import { cn } from '@/lib/base/cn'
import type { DonCard } from '@/lib/simulator/engine/board'
import { codeOf, findFighter } from '@/lib/simulator/playtest/card-data'
import type { Control } from '@/lib/simulator/playtest/controls/control'
import { countDons } from '@/lib/simulator/playtest/selectors'
import type { PlaytestState } from '@/lib/simulator/playtest/state'
import { Caption } from '../controls/Caption'
import { ControlButtons, denseButtonClass } from '../controls/ControlButtons'
import { useDispatch, useLayout, usePlaytest } from '../playtest-context'
import { DragButton } from './DragButton'
import { DropZone } from './drag-and-drop'
import { donTokenClass } from './table-classes'

const poolControls = (isFull: boolean): Control[] => [
  { label: '+1', disabled: isFull, command: { type: 'addDon', n: 1 } },
  { label: '+2', disabled: isFull, command: { type: 'addDon', n: 2 } },
  { label: 'Active', command: { type: 'activeAllDon' } },
  { label: 'Rest', command: { type: 'restAllDon' } },
  { label: 'Reset', command: { type: 'resetDon' } },
]

export function DonLane() {
  const dispatch = useDispatch()
  const isPortrait = useLayout() === 'portrait'
  const { dons, isExpanded, isCollapsed } = usePlaytest((state) => ({
    dons: state.boards.player.dons,
    isExpanded: state.preferences.donExpanded,
    isCollapsed: state.view.donCollapsed,
  }))
  const isShown = !(isPortrait && isCollapsed)
  const isDetailed = isShown && isExpanded

  function toggleDetail() {
    dispatch({ type: 'setPreferences', donExpanded: !isDetailed })
    if (!isDetailed) dispatch({ type: 'setView', donCollapsed: false })
  }

  return (
    <section aria-label="DON!! Resources" className="flex min-w-0 flex-col gap-1.5">
      <div className="flex items-center justify-between">
        <Caption>DON!! Resources</Caption>
        {isPortrait && (
          <Button
            size="sm"
            variant="quiet"
            aria-label="Toggle DON tray"
            aria-expanded={!isCollapsed}
            onClick={() => dispatch({ type: 'setView', donCollapsed: !isCollapsed })}
          >
            {isCollapsed ? '▸' : '▾'}
          </Button>
        )}
      </div>
      <div className="flex flex-wrap gap-1.5">
        <ControlButtons controls={poolControls(dons.length >= MAX_DON)} className={denseButtonClass} />
        <Button
          size="sm"
          variant="quiet"
          aria-expanded={isDetailed}
          title={isDetailed ? 'Collapse DON!! details' : 'Expand DON!! details'}
          className={denseButtonClass}
          onClick={toggleDetail}
        >
          <span aria-hidden>{isDetailed ? '▾ Collapse' : '▸ Expand'}</span>
          <span className="sr-only">Toggle DON detail</span>
        </Button>
      </div>
      {isShown && <DonSummary dons={dons} />}
      {isDetailed && (
        <div className="grid flex-1 grid-cols-3 gap-1.5">
          <DropZone id="zone:don-active">
            <DonPanel state="active" dons={dons} />
          </DropZone>
          <DropZone id="zone:don-rested">
            <DonPanel state="rested" dons={dons} />
          </DropZone>
          <DonPanel state="attached" dons={dons} />
        </div>
      )}
    </section>
  )
}

function DonSummary({ dons }: { dons: DonCard[] }) {
  const { total, active, rested, attached } = countDons(dons)
  const donTick = usePlaytest((state) => state.donTick)
  return (
    <p className="flex flex-wrap items-baseline gap-x-3 text-ink-soft text-sm tabular-nums">
      <span key={donTick} className="price pt-pop text-gold-light text-lg">
        DON!! {total}/{MAX_DON}
      </span>{' '}
      <span className="font-semibold text-ink">Active: {active}</span> <span>Rested: {rested}</span>{' '}
      <span>Attached: {attached}</span>
    </p>
  )
}

function DonPanel({ state, dons }: { state: DonCard['state']; dons: DonCard[] }) {
  const tokens = dons.filter((don) => don.state === state)
  return (
    <div className="h-full rounded-sm bg-ground/60 p-1.5">
      <Caption className="mb-1">
        {state} {tokens.length}
      </Caption>
      <div className="flex flex-wrap gap-1 text-ink-faint">
        {tokens.length === 0 && '—'}
        {tokens.map((don) => (
          <DonToken key={don.id} don={don} />
        ))}
      </div>
    </div>
  )
}

function hintOf(state: PlaytestState, don: DonCard): string {
  if (don.state === 'active') return 'Active DON!! · drag to Rested or onto a card'
  if (don.state === 'rested') return 'Rested DON!! · drag to Active or onto a card'
  const holder = findFighter(state.boards.player, don.attachedToCardUid)
  const name = holder && (holder.zone === 'leader' ? 'Leader' : codeOf(state, holder.card))
  return `Attached to ${name ?? 'card'} · drag to detach`
}

function DonToken({ don }: { don: DonCard }) {
  const dispatch = useDispatch()
  const hint = usePlaytest((state) => hintOf(state, don))
  return (
    <DragButton
      item={{ kind: 'don', donId: don.id }}
      title={hint}
      onClick={() => dispatch({ type: 'setView', donPicker: don.id })}
    >
      <span
        aria-hidden
        className={cn(donTokenClass, don.state === 'rested' && 'rotate-90 scale-80 opacity-70')}
      >
        {don.state === 'attached' ? '↳' : '!!'}
      </span>
      <span className="sr-only">{hint}</span>
    </DragButton>
  )
}
