/*
 * Draws the enemy's half of the table as one bordered section: a header, a prompt while an attack
 * needs a target, a row of counts, and below that the field and the hand. What is shown follows
 * from shared playtest state, namely whose turn it is, whether the band is collapsed and whether
 * an attacker is selected. The components keep no state of their own; their buttons dispatch
 * commands, and the changed store then decides what is drawn. Collapsing removes the controls and
 * the hand, while the header and the counts stay.
 */
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { MAX_CHARACTERS, MAX_STAGE } from '@/data/starter-decks'
import { cn } from '@/lib/base/cn'
import { listEnemyControls, selectEnemyFacts } from '@/lib/simulator/playtest/controls/enemy-controls'
import { countDons } from '@/lib/simulator/playtest/selectors'
import { ControlButtons, denseButtonClass } from '../controls/ControlButtons'
import { useDispatch, usePlaytest } from '../playtest-context'
import { EnemyField } from './EnemyField'
import { EnemyHand } from './EnemyHand'
import { useAttackerName } from './use-attacker-name'

/**
 * The section is positioned as relative because the targeting banner is placed absolutely against
 * it on wide screens.
 */
export function EnemyBand() {
  const isActive = usePlaytest((state) => state.turnOwner === 'enemy')
  const isCollapsed = usePlaytest((state) => state.view.enemyCollapsed)
  // A selected attacker brings the field back even in a collapsed band, since the cards to tap as
  // targets are drawn there. The hand and the controls stay hidden in that case.
  const isTargeted = usePlaytest((state) => state.attackerSel !== null)
  return (
    <section
      aria-label="Enemy"
      className={cn(
        'relative flex flex-col gap-2 rounded-lg border bg-surface p-2 transition-[border-color] duration-200 sm:px-3',
        isActive ? 'border-bad/80' : 'border-bad/25',
      )}
    >
      <BandHeader isActive={isActive} isCollapsed={isCollapsed} />
      <TargetingBanner />
      <div className="flex flex-wrap items-center justify-between gap-2">
        <Counters />
        {!isCollapsed && <EnemyControls />}
      </div>
      {(!isCollapsed || isTargeted) && <EnemyField />}
      {!isCollapsed && <EnemyHand />}
    </section>
  )
}

function BandHeader({ isActive, isCollapsed }: { isActive: boolean; isCollapsed: boolean }) {
  const dispatch = useDispatch()
  // The stored reveal flag can be on while the band is collapsed and no hand is drawn, so the
  // button goes by both. With the flag on and the band collapsed it reads Reveal, and a click
  // keeps the flag on and expands the band, so that the hand really appears.
  const isHandShown = usePlaytest((state) => state.view.revealEnemyHand) && !isCollapsed
  // A deck name wins if it isn't empty. Otherwise either a card left in the deck or a leader
  // counts as a loaded deck, so an exhausted deck with its leader in play still reads "Enemy
  // deck".
  const title = usePlaytest(({ boards: { enemy } }) => {
    const hasDeck = enemy.deck.length > 0 || enemy.leader !== null
    return enemy.deckName || (hasDeck ? 'Enemy deck' : 'No enemy loaded')
  })
  return (
    <div className="flex items-center gap-2">
      <Badge tone="bad">Enemy</Badge>
      {isActive && (
        <Badge tone="bad" className="shrink-0 animate-beckon [--beckon:var(--color-bad)]">
          Their turn
        </Badge>
      )}
      <h2 className="min-w-0 flex-1 truncate text-nowrap text-sm">{title}</h2>
      <Button
        size="sm"
        variant="quiet"
        title="Reveal enemy hand (solo dev only)"
        className={denseButtonClass}
        onClick={() => dispatch({ type: 'setView', revealEnemyHand: !isHandShown, enemyCollapsed: false })}
      >
        {isHandShown ? 'Hide' : 'Reveal'}
      </Button>
      <Button
        size="sm"
        variant="quiet"
        aria-expanded={!isCollapsed}
        className={denseButtonClass}
        onClick={() => dispatch({ type: 'setView', enemyCollapsed: !isCollapsed })}
      >
        {isCollapsed ? 'Expand' : 'Collapse'}
      </Button>
    </div>
  )
}

/**
 * Kept at module level so that its identity is stable: React then calls the ref when the banner
 * mounts and again with null when it goes. A function created during render would scroll the page
 * again on each render.
 */
const bringIntoView = (banner: HTMLElement | null) => void banner?.scrollIntoView({ block: 'nearest' })

/**
 * Asks for an attack's target. On a wide screen it covers only the header, so that the targets don't move.
 */
function TargetingBanner() {
  const dispatch = useDispatch()
  // An empty or missing name means there is nothing to ask, so the banner removes itself. The next
  // selected attacker mounts it anew, which scrolls it into view again.
  const attackerName = useAttackerName()
  if (!attackerName) return null
  return (
    <div
      ref={bringIntoView}
      className="flex items-center gap-3 rounded-sm bg-raised py-1 pr-1 pl-3 text-sm inset-ring inset-ring-gold/55 lg:absolute lg:top-1 lg:right-40 lg:left-3"
    >
      <p className="flex-1">
        <b className="mr-1.5 font-semibold text-gold">Select target</b> {attackerName} is attacking — tap a
        glowing enemy card.
      </p>
      <Button size="sm" className={denseButtonClass} onClick={() => dispatch({ type: 'cancelAttacker' })}>
        Cancel
      </Button>
    </div>
  )
}

function Counters() {
  // The keys serve as the visible labels, the React keys and the display order. The prefix "DON"
  // also picks the gold colour below, so renaming such a label changes how it looks. Values are
  // plain counts or "used/limit" strings.
  const counts = usePlaytest(({ boards: { enemy } }) => ({
    Hand: enemy.hand.length,
    Life: enemy.life.length,
    Deck: enemy.deck.length,
    Trash: enemy.trash.length,
    'DON!! A': countDons(enemy.dons).active,
    'DON!! R': countDons(enemy.dons).rested,
    Chars: `${enemy.character.length}/${MAX_CHARACTERS}`,
    Stage: `${enemy.stage.length}/${MAX_STAGE}`,
  }))
  return (
    <dl className="flex gap-0.5 max-sm:w-full">
      {Object.entries(counts).map(([label, value]) => (
        <div
          key={label}
          className="flex-auto rounded-[6px] bg-ground/60 py-0.5 text-center leading-tight sm:px-1.5"
        >
          <dt className="whitespace-nowrap text-[10px] text-ink-soft">{label}</dt>
          <dd className={cn('price text-sm', label.startsWith('DON') ? 'text-gold-light' : 'text-bad')}>
            {value}
          </dd>
        </div>
      ))}
    </dl>
  )
}

/**
 * A separate component, so that the enemy facts are selected just while the expanded band mounts
 * it. The selector hook runs inside the JSX but unconditionally, as React requires.
 */
function EnemyControls() {
  return (
    <div className="flex flex-wrap gap-2 pointer-fine:gap-1">
      <ControlButtons
        controls={listEnemyControls(usePlaytest(selectEnemyFacts))}
        className={denseButtonClass}
      />
    </div>
  )
}
