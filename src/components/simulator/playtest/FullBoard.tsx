/*
 * Arranges the sections of the match board for each layout and screen width. No section is handed
 * match data as a prop; only the layout is read here, to add or drop the parts that depend on
 * portrait. Two columns hold the groups, and CSS alone decides whether those columns exist as
 * boxes.
 */
import { cn } from '@/lib/base/cn'
import { OnTabs, PortraitStatusStrip, PortraitTabBar } from './phone/PortraitBars'
import { useLayout, usePlaytest } from './playtest-context'
import { ActivateMainLauncher } from './sections/ActivateMainLauncher'
import { AiDecisionBox, AiThinkingBanner, AiTurnTrail } from './sections/AiStatus'
import { BattleLogPanel } from './sections/BattleLogPanel'
import { Diagnostics } from './sections/Diagnostics'
import { BetaNote, MatchStrip, PageHeader, TitleBlock } from './sections/PageHeading'
import { SnapshotChips } from './sections/SnapshotChips'
import { Toolbar, UtilityRow } from './sections/Toolbar'
import { EnemyBand } from './table/EnemyBand'
import { PhaseBar } from './table/PhaseBar'
import { PlayerTable } from './table/PlayerTable'

/**
 * Below xl, "contents" removes the column's own box, so the groups of both columns become items of
 * the outer flex box and their order classes sort them together. With a real box, a group could
 * only be sorted within its own column.
 */
const columnClass = 'contents min-w-0 flex-col gap-2.5 xl:flex'
/**
 * A group in which nothing renders is hidden, as it would otherwise still add a gap to the column.
 */
const groupClass = 'flex min-w-0 flex-col gap-2.5 empty:hidden'

/**
 * The whole board. Usually one column, sorted by the groups' `order-*` classes; on a wide screen, the table
 * is next to everything else.
 */
export function FullBoard() {
  const isPortrait = useLayout() === 'portrait'
  // Below xl the first group comes first because its order is the default 0, followed by
  // Diagnostics (1), PhaseBar (2), the log group (3) and the tables (4). From xl on, the max-xl
  // classes lapse and source order counts again. A new section without an order class would land
  // above Diagnostics on small screens.
  return (
    <div
      className={cn(
        'flex flex-col gap-2.5 xl:grid xl:grid-cols-[19.5rem_1fr] xl:gap-5',
        isPortrait && 'pb-12',
      )}
    >
      {isPortrait && <PortraitStatusStrip />}
      <div className={columnClass}>
        <div className={groupClass}>
          <PageHeader />
          <MatchStrip />
          <TitleBlock />
          <Toolbar />
          <BetaNote />
          <AiThinkingBanner />
          <AiDecisionBox />
          <AiTurnTrail />
        </div>
        <div className={cn(groupClass, 'max-xl:order-3')}>
          {!isPortrait && <UtilityRow />}
          <OnTabs tabs={['log']}>
            <BattleLogPanel />
          </OnTabs>
          <SnapshotChips />
        </div>
      </div>
      <div className={columnClass}>
        <PhaseBar className="max-xl:order-2" />
        <div className={cn(groupClass, 'max-xl:order-4')}>
          <OnTabs tabs={['board']}>
            <EnemyBand />
          </OnTabs>
          <OnTabs tabs={['board', 'hand']}>
            <PlayerTable />
          </OnTabs>
          <FooterLine />
        </div>
        <Diagnostics className="max-xl:order-1" />
      </div>
      <ActivateMainLauncher
        className={cn(
          'fixed right-3 z-30 mb-[env(safe-area-inset-bottom)] max-w-[calc(100vw-1.5rem)] rounded-md bg-raised p-1.5 pl-3 shadow-float',
          isPortrait
            ? 'in-data-pt-mobile-fullscreen:bottom-16 bottom-35'
            : 'bottom-19 short:bottom-2 xl:right-auto xl:bottom-3 xl:left-[max(1rem,50vw-43rem)] xl:max-w-78',
        )}
      />
      {isPortrait && <PortraitTabBar />}
    </div>
  )
}

/**
 * Reads the deck name and the turn itself, both from the player's board. An empty name counts as
 * no deck.
 */
function FooterLine() {
  const deckName = usePlaytest((state) => state.boards.player.deckName)
  const turn = usePlaytest((state) => state.boards.player.turn)
  return (
    <p className="text-center text-ink-faint text-xs">
      {deckName ? `Deck: ${deckName}` : 'No deck loaded'} · Turn {turn}
    </p>
  )
}
