/*
 * Draws the enemy's side of the field: deck and trash counts, leader, stage, life and the row of
 * character slots. Cards come from the zone hooks, and each leader, stage or character card is
 * wrapped in a button that asks the store whether it is a legal target for the selected attacker.
 * That answer decides the look, the tooltip and the command sent by a click. With no attacker
 * selected, clicks edit the enemy board by hand instead.
 */
import { HeartIcon, LayersIcon, type LucideIcon, Trash2Icon } from 'lucide-react'
import { type MouseEvent, memo } from 'react'
import { MAX_CHARACTERS } from '@/data/starter-decks'
import { cn } from '@/lib/base/cn'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { nameOf } from '@/lib/simulator/playtest/card-data'
import { isLegalTarget } from '@/lib/simulator/playtest/selectors'
import { CARD_SIZES } from '../cards/MiniCard'
import { TableCard } from '../cards/TableCard'
import { Caption } from '../controls/Caption'
import { useDispatch, usePlaytest } from '../playtest-context'
import { cardButtonClass, emptySlotClass } from './table-classes'
import { useCharacterSlots, useZone } from './use-zone'

export function EnemyField() {
  // The first card of the zone, or undefined if the zone is empty. A missing leader leaves a
  // placeholder, while a missing stage takes up no room.
  const [leader] = useZone('leader', 'enemy')
  const [stage] = useZone('stage', 'enemy')
  // Slots include the empty ones, which is why the caption counts those that hold a card rather
  // than the length of the list.
  const slots = useCharacterSlots('enemy')
  return (
    <div className="grid items-end gap-x-6 gap-y-2 lg:grid-cols-[auto_1fr]">
      <div className="flex items-center justify-around gap-6">
        <div className="flex flex-col gap-1.5">
          <PileCounter icon={LayersIcon} label="Deck" n={useZone('deck', 'enemy').length} />
          <PileCounter icon={Trash2Icon} label="Trash" n={useZone('trash', 'enemy').length} />
        </div>
        <section aria-label="Enemy leader" className="flex items-center gap-5">
          {leader ? (
            <EnemyCard card={leader} zone="leader" />
          ) : (
            <span className={cn(emptySlotClass, CARD_SIZES.md)}>Leader</span>
          )}
          {stage && <EnemyCard card={stage} zone="stage" />}
        </section>
        <EnemyLife />
      </div>
      <div>
        <Caption className="mb-1.5">
          Enemy Characters {slots.filter(({ card }) => card).length}/{MAX_CHARACTERS}
        </Caption>
        <ul aria-label="Enemy characters" className="grid grid-cols-5 justify-items-center">
          {slots.map(({ key, card }) => (
            <li key={key}>
              {card ? (
                <EnemyCard card={card} zone="character" />
              ) : (
                <span className={cn(emptySlotClass, CARD_SIZES.md)}>Slot</span>
              )}
            </li>
          ))}
        </ul>
      </div>
    </div>
  )
}

const BY_HAND = 'Click: rest/active · Shift+Click: trash'

/**
 * The keys double as the zones that EnemyCard accepts. An undefined hint leaves the button without
 * a tooltip.
 */
const HINTS = {
  leader: { idle: BY_HAND, target: 'Tap to engage as target' },
  character: { idle: BY_HAND, target: 'Tap to engage rested character' },
  stage: { idle: 'Stage · Shift+Click: trash', target: undefined },
}

/**
 * Memoized, so a new render of the field skips a card whose card object and zone are unchanged.
 * The store subscriptions inside can still update it by themselves.
 */
const EnemyCard = memo(function EnemyCard({ card, zone }: { card: BoardCard; zone: keyof typeof HINTS }) {
  const dispatch = useDispatch()
  const { uid } = card
  const isTarget = usePlaytest((state) => isLegalTarget(state, uid))
  // True while an attack is being aimed and this card can't be hit. Stage cards are exempt, so
  // they aren't greyed out and keep their ordinary clicks during targeting.
  const isSpared = usePlaytest((state) => state.attackerSel !== null) && !isTarget && zone !== 'stage'

  function act({ shiftKey, altKey }: MouseEvent) {
    // The button is marked with aria-disabled, which doesn't block clicks as the disabled
    // attribute would, so the handler has to stop here itself.
    if (isSpared) return
    // Targeting comes before the modifier keys: a Shift+Click on a legal target attacks it and
    // doesn't trash it. Alt works like Shift for the cases below.
    if (isTarget) dispatch({ type: 'engageTarget', uid })
    else if (shiftKey || altKey) dispatch({ type: 'enemyTrash', uid, zone })
    else dispatch({ type: 'toggleRest', side: 'enemy', uid })
  }

  return (
    <button
      type="button"
      title={isSpared ? 'Active characters cannot be attacked' : HINTS[zone][isTarget ? 'target' : 'idle']}
      aria-disabled={isSpared}
      className={cn(cardButtonClass, 'animate-pop-in', isSpared && 'cursor-not-allowed opacity-50 grayscale')}
      onClick={act}
    >
      <TableCard
        card={card}
        side="enemy"
        size={zone === 'stage' ? 'sm' : 'md'}
        mark={isTarget && 'pt-target'}
      />
    </button>
  )
})

function PileCounter({ icon: Icon, label, n }: { icon: LucideIcon; label: string; n: number }) {
  return (
    <p className="rounded-sm bg-ground/60 px-2 py-1 text-center">
      <span className="flex items-center gap-1 text-2xs text-ink-soft">
        <Icon aria-hidden className="size-3" />
        {label}
      </span>{' '}
      <span className="price text-bad">{n}</span>
    </p>
  )
}

/**
 * Limits the bars, not the number above them: 7 life cards give the number 7, five bars and "+2".
 */
const MAX_LIFE_BARS = 5

function EnemyLife() {
  const life = useZone('life', 'enemy')
  // Wraps the lookups in the object shape that nameOf takes, to turn each life card into the name
  // in its bar's tooltip.
  const known = usePlaytest(({ lookups }) => ({ lookups }))
  return (
    <div className="flex w-11 flex-col items-center gap-1 text-bad">
      <p className="price flex items-center gap-1">
        <HeartIcon role="img" aria-label="Life" className="size-4 fill-current" />
        {life.length}
      </p>
      {life.slice(0, MAX_LIFE_BARS).map((card) => (
        <span key={card.uid} title={nameOf(known, card)} className="h-2 w-full rounded-full bg-bad/55" />
      ))}
      {life.length > MAX_LIFE_BARS && <span className="text-2xs">+{life.length - MAX_LIFE_BARS}</span>}
    </div>
  )
}
