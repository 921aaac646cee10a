/*
 * Shows the result of a finished match: who won, the figures of the match, its highlights and what
 * to do next. It renders as soon as the state has a winner, and takes its numbers from
 * `summarizeMatch` and its highlights from `deriveHighlights`. `StatPanel` and `Headline` just lay
 * out values that they are given. `NextSteps` reads the store itself, and leaves the dialog either
 * with a command or with a link to another page.
 */
import { Link } from '@tanstack/react-router'
import {
  CoinsIcon,
  FlagIcon,
  HeartIcon,
  HourglassIcon,
  LayersIcon,
  type LucideIcon,
  ShieldIcon,
  SkullIcon,
  SwordsIcon,
  TrophyIcon,
  UsersIcon,
  XIcon,
  ZapIcon,
} from 'lucide-react'
import { Button } from '@/components/ui/button'
import { IconButton } from '@/components/ui/icon-button'
import { cn } from '@/lib/base/cn'
import { AI_PROFILES } from '@/lib/dozad-ai/profile-table'
import type { Command } from '@/lib/simulator/playtest/commands/command'
import { deriveHighlights, REASON_LABEL } from '@/lib/simulator/playtest/match-highlights'
import { summarizeMatch } from '@/lib/simulator/playtest/selectors'
import { Caption } from '../controls/Caption'
import { useDispatch, usePlaytest } from '../playtest-context'
import { Modal, ModalTitle } from './Modal'

export function MatchResultsDialog() {
  const dispatch = useDispatch()
  // `summarizeMatch` takes the whole state, so this selects all of it. The price is a new render
  // at any change of the state while the dialog is mounted.
  const state = usePlaytest((all) => all)
  const { matchWinner: winner, matchEndReason: reason } = state
  // The winner doubles as the sign that a match is over. The return also narrows its type, so the
  // code below can rely on a winner.
  if (!winner) return null
  const { playerDeckName, opponentDeckName, telemetry } = summarizeMatch(state)
  // Each winner other than `player` counts as a defeat here. The flag picks the colours, the
  // emblem, the heading and the deck named as winner: if the opponent wins, the dialog shows the
  // skull, "Defeat" and the opponent's deck.
  const hasWon = winner === 'player'
  // Needs the capital letter, since JSX reads a lower-case tag as an HTML element.
  const Emblem = hasWon ? TrophyIcon : SkullIcon
  const close = () => dispatch({ type: 'closeResults' })

  return (
    <Modal
      onClose={close}
      className="flex max-h-[96dvh] w-[min(44rem,96vw)] flex-col overflow-hidden short:top-10 short:max-h-[calc(100dvh-2.75rem)]"
    >
      <header
        className={cn(
          'flex items-center gap-3 py-4 short:py-1 pr-2 pl-4',
          hasWon ? 'bg-gold/12' : 'bg-bad/10',
        )}
      >
        <Emblem aria-hidden className={cn('size-9 shrink-0', hasWon ? 'text-gold' : 'text-bad')} />
        <div className="min-w-0 flex-1">
          <Caption>Match Complete</Caption>
          <ModalTitle className="font-bold short:text-lg text-2xl">
            {hasWon ? 'Victory' : 'Defeat'}
          </ModalTitle>
          <p className="truncate text-ink-soft text-sm">
            Winner: {hasWon ? playerDeckName : opponentDeckName}
          </p>
        </div>
        <Headline label="Difficulty" value={AI_PROFILES[state.preferences.aiProfile].label} />
        <Headline label="Turns" value={telemetry.turns} />
        <IconButton label="Close" onClick={close}>
          <XIcon />
        </IconButton>
      </header>
      <div
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard must be able to scroll it
        tabIndex={0}
        className="grid max-h-[65dvh] gap-3 overflow-y-auto p-4 short:py-2 -outline-offset-2 sm:grid-cols-2"
      >
        <StatPanel
          title="Match Summary"
          rows={[
            [LayersIcon, 'Player Deck', playerDeckName],
            [SwordsIcon, 'Opponent Deck', opponentDeckName],
            [TrophyIcon, 'Winner', hasWon ? 'You' : 'Opponent'],
            [HourglassIcon, 'Total Turns', telemetry.turns],
            [FlagIcon, 'End Condition', REASON_LABEL[reason]],
          ]}
        />
        <StatPanel
          title="Performance"
          rows={[
            [LayersIcon, 'Cards Played', telemetry.cardsPlayed],
            [UsersIcon, 'Characters Played', telemetry.charactersPlayed],
            [ZapIcon, 'Counters Used', telemetry.countersUsed],
            [ShieldIcon, 'Blockers Used', telemetry.blockersUsed],
            [CoinsIcon, 'DON Spent', telemetry.donSpent],
            [HeartIcon, 'Life Damage Dealt', telemetry.lifeDamageDealt],
          ]}
        />
        <section className="short:-order-1 col-span-full">
          <Caption>Highlights</Caption>
          <ul className="mt-1 text-md">
            {deriveHighlights(winner, reason, telemetry).map((line) => (
              <li key={line}>
                <span className="text-good">✓</span> {line}
              </li>
            ))}
          </ul>
        </section>
      </div>
      <NextSteps />
    </Modal>
  )
}

/**
 * A small figure for the header, hidden on narrow screens to leave room for the title. The turn
 * count is also a row of the match summary, so it can still be read there.
 */
function Headline({ label, value }: { label: string; value: string | number }) {
  return (
    <div className="px-1 text-right max-sm:hidden">
      <Caption>{label}</Caption>
      <p className="price">{value}</p>
    </div>
  )
}

/**
 * The order counts, as `StatPanel` unpacks rows by position. The names in the tuple are just for
 * the reader.
 */
type StatRow = [icon: LucideIcon, label: string, value: string | number]

/**
 * Draws the rows in the order given, as a description list. The label is also the React key, so
 * two rows of one panel must not share a label. Long values such as deck names are cut off with an
 * ellipsis, while the label keeps its full width.
 */
function StatPanel({ title, rows }: { title: string; rows: StatRow[] }) {
  return (
    <section className="min-w-0 rounded-md bg-surface px-3 pt-2.5 short:pt-1.5 pb-1">
      <Caption>{title}</Caption>
      <dl className="divide-y divide-line text-sm">
        {rows.map(([Icon, label, value]) => (
          <div key={label} className="flex justify-between gap-3 py-1.5 short:py-0.5">
            <dt className="flex shrink-0 items-center gap-2 text-ink-soft">
              <Icon aria-hidden className="size-3.5" />
              {label}
            </dt>
            <dd className="truncate font-semibold tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
    </section>
  )
}

/**
 * Rematch and Change Deck act on this simulator through `goOn`, while the other buttons are plain
 * links and dispatch nothing. In the two-column layout Rematch fills the first row by itself; with
 * three columns it shares the row with Change Deck and Deck Builder, and the admin links go below.
 */
function NextSteps() {
  const dispatch = useDispatch()
  const isAdmin = usePlaytest((state) => state.isAdmin)
  // Closes the results before it runs the command, so that whatever the command opens comes after
  // the close and can't be undone by it. For Change Deck that means `closeResults` first, then
  // `openHub`.
  const goOn = (command: Command) => {
    dispatch({ type: 'closeResults' })
    dispatch(command)
  }
  return (
    <div className="short:flex grid grid-cols-2 gap-2 border-line border-t p-4 short:p-2 *:h-11 short:*:flex-auto short:*:px-2 md:grid-cols-3">
      <Button
        size="sm"
        variant="main"
        className="max-md:col-span-2"
        onClick={() => goOn({ type: 'startMatch', rematch: true })}
      >
        Rematch
      </Button>
      <Button size="sm" onClick={() => goOn({ type: 'openHub' })}>
        Change Deck
      </Button>
      <Button size="sm" asChild>
        <Link to="/tools/deck-builder">Deck Builder</Link>
      </Button>
      {/* The console has these tools only for admins, and turns players away */}
      {isAdmin && (
        <>
          <Button size="sm" asChild>
            <Link to="/admin">AI Analysis</Link>
          </Button>
          <Button size="sm" asChild>
            <Link to="/admin">Benchmark Deck</Link>
          </Button>
        </>
      )}
    </div>
  )
}
