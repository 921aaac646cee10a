/*
 * Draws one side's bar on the sideways phone: the Leader tile first, then the counts, then
 * whatever the caller passes in. The counts arrive in one store selection, while the Leader comes
 * from its zone and looks up its own data, art and attached DON!!. A tap on the Leader goes
 * through `useTile`, which either attacks it or reports it to the screen through `SelectContext`.
 * The screen then hands the selected uid back down as a prop, so no selection is stored here.
 */
import { CrownIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { cn } from '@/lib/base/cn'
import type { BoardSide } from '@/lib/dozad-rules'
import type { BoardCard } from '@/lib/simulator/engine/board'
import { countDons } from '@/lib/simulator/playtest/selectors'
import { tintOf } from '../cards/card-colors'
import { useAttachedDon } from '../cards/TableCard'
import { useCardArt } from '../cards/use-card-art'
import { useLookup, usePlaytest } from '../playtest-context'
import { useZone } from '../table/use-zone'
import { SELECTED_RING, SIDE_EDGES, useTile } from './selection'

/**
 * `selectedUid` is undefined when nothing is selected or when the selected card is on the other
 * side.
 */
type SideProps = { side: BoardSide; selectedUid: string | undefined }

const SIDE_TEXTS: Record<BoardSide, string> = { player: 'text-gold-light', enemy: 'text-bad' }

/** One side's Leader and card counts; the player's is mirrored. The children get the remaining space. */
export function HudStrip({ side, selectedUid, children }: SideProps & { children: ReactNode }) {
  // Only the first card of the zone is used. An empty zone leaves `leader` undefined, and the
  // placeholder with the dash is drawn.
  const [leader] = useZone('leader', side)
  // The result is flat on purpose: `usePlaytest` compares one level deep, so equal counts cause no
  // new render even after the arrays were replaced. The DON!! counts are spread in for the same
  // reason, since a fresh object nested inside would count as a change every time. Index 0 of the
  // trash is its top card, and an empty trash gives undefined.
  const { life, hand, deck, trash, stage, topOfTrash, active, total } = usePlaytest(({ boards }) => {
    const board = boards[side]
    return {
      life: board.life.length,
      hand: board.hand.length,
      deck: board.deck.length,
      trash: board.trash.length,
      stage: board.stage.length,
      topOfTrash: board.trash[0]?.name,
      ...countDons(board.dons),
    }
  })
  // The player's side is mirrored by CSS alone. The elements keep the same order in the document,
  // so a screen reader meets both strips in the same sequence.
  return (
    <section
      aria-label={side === 'player' ? 'Your side' : 'Enemy side'}
      className={cn('flex items-center gap-1 bg-surface px-1.5', side === 'player' && 'flex-row-reverse')}
    >
      {leader ? (
        <LeaderTile leader={leader} side={side} selectedUid={selectedUid} />
      ) : (
        <span className={cn(leaderClass, SIDE_EDGES[side])}>
          <CrownIcon aria-hidden className="size-3" />—
        </span>
      )}
      <Stat label="LIFE" className={cn(SIDE_EDGES[side], SIDE_TEXTS[side])}>
        {life}
      </Stat>
      <Stat label="HAND">{hand}</Stat>
      <ZoneStack label="DECK" count={deck} />
      <ZoneStack label="TRASH" count={trash} topCardName={topOfTrash} />
      <ZoneStack label="STAGE" count={stage} />
      <Stat label="DON!!">
        <span className={SIDE_TEXTS[side]}>{active}</span>/{total}
      </Stat>
      {children}
    </section>
  )
}

/**
 * Shared by the tile and the placeholder, so that the strip keeps its proportions when the Leader
 * is missing. It may stand below `HudStrip` because it is read only when a component renders,
 * after the module has loaded.
 */
const leaderClass =
  'mx-1 flex aspect-30/38 h-[95%] shrink-0 flex-col items-center justify-center rounded-[4px] border text-[length:max(7px,1.6dvh)] leading-none'

function LeaderTile({ leader, side, selectedUid }: SideProps & { leader: BoardCard }) {
  const { uid, rested } = leader
  // Stays undefined for a card without a lookup entry. The tile then falls back to the crown icon
  // and the name stored on the card itself.
  const data = useLookup(leader.name)?.card
  const art = useCardArt(data)
  const attached = useAttachedDon(side, uid)
  const { isTarget, isAttacker, onClick } = useTile({ uid, side, source: 'leader' })
  // The chosen attacker keeps its ring even when no card is selected, for example after the action
  // sheet has closed.
  const isSelected = isAttacker || uid === selectedUid
  // Only the inner span turns when the Leader is rested. The button around it stays upright, and
  // with it the tap area and the badge for attached DON!!.
  return (
    <button
      type="button"
      data-card-uid={uid}
      className="touch-target z-10 flex h-full shrink-0 items-center"
      onClick={onClick}
    >
      <span className="sr-only">
        {side === 'player' ? 'Your' : 'Enemy'} Leader{rested && ', rested'}:{' '}
      </span>
      <span
        style={{ background: tintOf(data?.color) }}
        className={cn(
          leaderClass,
          'overflow-hidden transition-[rotate] duration-200',
          SIDE_EDGES[side],
          rested && 'rotate-90',
          side === 'player' && !rested && 'ring-1 ring-warn',
          isSelected && SELECTED_RING,
          isTarget && 'pt-target',
        )}
      >
        {art.src ? (
          <img {...art} alt={data?.name || 'Leader'} draggable={false} className="size-full object-cover" />
        ) : (
          <>
            <CrownIcon aria-hidden className="mb-0.5 size-3 shrink-0" />
            <span className="wrap-anywhere line-clamp-2">{data?.name || leader.name}</span>
          </>
        )}
      </span>
      {attached > 0 && (
        <span className="absolute right-0 bottom-0 rounded-full bg-gold px-1 font-bold text-[9px] text-on-gold">
          +{attached}
        </span>
      )}
    </button>
  )
}

/**
 * Sizes follow the screen height but have a floor: at 390px, 8dvh is 31.2px, so the minimum width
 * is 32px, while at 800px it is 64px. The explicit space between label and value keeps them apart
 * when the text is read out.
 */
function Stat({ label, className, children }: { label: string; className?: string; children: ReactNode }) {
  return (
    <p
      className={cn(
        'grid h-[85%] min-w-[max(32px,8dvh)] shrink-0 place-content-center rounded-[5px] border border-line px-0.5 text-center text-ink-soft',
        className,
      )}
    >
      <span className="text-[length:max(8px,1.7dvh)] leading-none">{label}</span>{' '}
      <span className="price text-[length:max(14px,3dvh)] leading-tight">{children}</span>
    </p>
  )
}

/**
 * Without `topCardName`, as for the deck and the stage, there is no card to look up, and the stack
 * is recognised by its label and count. A count of 0 is drawn with a dashed border.
 */
function ZoneStack({ label, count, topCardName }: { label: string; count: number; topCardName?: string }) {
  // Both hooks run even without a name, because React needs the same hooks in each render.
  // `useLookup` accepts undefined and returns undefined for it.
  const art = useCardArt(useLookup(topCardName)?.card)
  return (
    <p
      className={cn(
        'relative aspect-30/36 h-[90%] shrink-0 rounded-[4px] border border-line',
        count === 0 ? 'border-dashed' : 'bg-raised',
      )}
    >
      {art.src && (
        <img {...art} alt={label} draggable={false} className="size-full rounded-[3px] object-cover" />
      )}
      <span className="absolute inset-x-0 bottom-0 rounded-b-[3px] bg-black/55 text-center text-[length:max(7px,1.6dvh)] text-ink-soft">
        {label}
      </span>{' '}
      <span className="price absolute top-0 right-0 grid size-[1.7em] place-items-center rounded-full bg-ground text-[length:max(10px,2.2dvh)]">
        {count}
      </span>
    </p>
  )
}
