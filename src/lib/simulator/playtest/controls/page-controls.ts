// The list of the page's buttons. Wide screens and upright phones show them in different places.
import type { BoardSide } from '@/lib/dozad-rules'
import { isAdminMode, isMatchStarted } from '../selectors'
import type { PlaytestState } from '../state'
import { type Control, offered, openLoader } from './control'

/** `utility` is an extra row on wide screens, `more` the "More" panel on upright phones. */
export type Place = 'toolbar' | 'utility' | 'portrait-toolbar' | 'more'

/**
 * A control with the places that show it. Each place has its own label, or `true` to use the control's
 * `label`.
 */
type Placed = Control & { places: Partial<Record<Place, string | true>> }

/**
 * Derived from the selector, so a fact added there reaches the list functions without a second
 * declaration.
 */
export type PageFacts = ReturnType<typeof selectPageFacts>

/**
 * Returns a flat object. Components compare it shallowly, and render the buttons again only when a value
 * changes.
 */
export function selectPageFacts(state: PlaytestState) {
  // Card lists and the leader are reduced to booleans here. A freshly built array or object among
  // these values would differ on each call and defeat the shallow comparison.
  const { player, enemy } = state.boards
  return {
    isAdmin: state.isAdmin,
    adminMode: isAdminMode(state),
    matchStarted: isMatchStarted(state),
    deckLoading: state.deckLoading,
    aiThinking: state.aiThinking,
    isEnemyTurn: state.turnOwner === 'enemy',
    turn: player.turn,
    hasDeckList: player.deckList !== '',
    hasDeck: player.deck.length > 0,
    hasHand: player.hand.length > 0,
    hasEnemyLeader: enemy.leader !== null,
    autoAi: state.preferences.autoAiAfterEnd === true,
    runsToMain: state.preferences.afterAiMode === 'auto-main',
  }
}

/**
 * Builds the full list for the facts and then narrows it to one place, so a control's command and
 * disabled state are the same wherever it appears. The order is that of the four groups, whichever
 * place is asked for.
 */
export function listPageControls(facts: PageFacts, place: Place): Control[] {
  const all = [
    ...deckControls(facts),
    ...turnControls(facts),
    ...automationControls(facts),
    ...boardControls(facts),
  ]
  // `places` is split off so that callers get plain controls. For 'portrait-toolbar', Start Match
  // comes out labelled "Start", while Rematch, whose entry is `true`, keeps its own label.
  return all.flatMap(({ places, ...control }) => {
    const label = places[place]
    // A control that doesn't name this place has no entry, and the empty array makes `flatMap`
    // skip it.
    if (!label) return []
    return label === true ? control : { ...control, label }
  })
}

/** Returns the controls for setting up a side by hand, before a match. */
export function listSetUpControls(
  side: BoardSide,
  {
    adminMode,
    matchStarted,
    hasDeck,
    hasHand,
  }: Pick<PageFacts, 'adminMode' | 'matchStarted' | 'hasDeck' | 'hasHand'>,
): Control[] {
  // Once a match runs, these buttons disappear for either side instead of being disabled, since
  // they would redo the opening by hand.
  if (matchStarted) return []
  // The admin buttons below all need cards in the deck. Mulligan depends on the hand instead, and
  // is the one button here that also shows outside admin mode.
  const disabled = !hasDeck
  return offered<Control>([
    adminMode && { label: 'Shuffle', disabled, command: { type: 'shuffleDeck', side } },
    adminMode && { label: 'Draw 5', disabled, command: { type: 'drawN', side, n: 5 } },
    { label: 'Mulligan', disabled: !hasHand, command: { type: 'mulligan', side } },
    adminMode && { label: 'Draw 1', disabled, command: { type: 'drawN', side, n: 1 } },
    adminMode && { label: 'Setup Life', disabled, command: { type: 'setupLife', side } },
    adminMode && { label: 'Detect Leader', disabled, command: { type: 'detectAndPlaceLeader', side } },
  ])
}

/**
 * `as const` keeps the values as the literal `true`, which means "use the control's own label" in
 * `Placed`.
 */
const BOTH_TOOLBARS = { toolbar: true, 'portrait-toolbar': true } as const

/**
 * Start Match and Rematch share one condition: a deck list must be present and no deck may be
 * loading. Loading a deck needs no list, so those two buttons only wait for a load in progress.
 */
function deckControls(facts: PageFacts): Placed[] {
  const { deckLoading, adminMode } = facts
  // Wraps the short labels as well as the long ones, so that each place shows the loading state.
  const idle = (label: string) => (deckLoading ? 'Loading...' : label)
  const cannotStart = deckLoading || !facts.hasDeckList
  return offered<Placed>([
    {
      label: idle('Start Match'),
      places: { toolbar: true, 'portrait-toolbar': idle('Start') },
      tone: facts.matchStarted ? undefined : 'main',
      hint: 'Auto setup: shuffle, place leaders, set life, draw opening hands, flip first player',
      disabled: cannotStart,
      command: { type: 'startMatch' },
    },
    {
      label: idle('Rematch'),
      places: BOTH_TOOLBARS,
      hint: 'Reshuffle, reset, and start a new match with the same decks',
      disabled: cannotStart,
      command: { type: 'startMatch', rematch: true },
    },
    {
      label: idle('Load Deck'),
      places: { toolbar: true, 'portrait-toolbar': idle('Deck') },
      disabled: deckLoading,
      command: openLoader('player'),
    },
    {
      label: idle('Load Enemy Deck'),
      places: { toolbar: true, more: idle('Load Enemy') },
      disabled: deckLoading,
      command: openLoader('enemy'),
    },
    facts.isAdmin && { ...modeSwitch(adminMode), places: BOTH_TOOLBARS },
    ...listSetUpControls('player', facts).map((control): Placed => {
      // The "More" panel gets a shorter label for this one control; the others keep theirs there.
      // The command type identifies it, so rewording the label doesn't break the match.
      const isLong = control.command.type === 'detectAndPlaceLeader'
      return { ...control, places: { toolbar: true, more: isLong ? 'Detect Ldr' : true } }
    }),
  ])
}

/**
 * The label names the current mode, while the hint and the command name the one to switch to: in
 * admin mode it reads "Mode: Admin" and sends 'play'. Two groups use this control, each adding its
 * own places.
 */
function modeSwitch(adminMode: boolean): Control {
  return {
    label: `Mode: ${adminMode ? 'Admin' : 'Play'}`,
    dot: adminMode ? 'warn' : 'good',
    hint: adminMode
      ? 'Switch to Play Mode (hide developer controls)'
      : 'Switch to Admin Mode (show all developer controls)',
    command: { type: 'setAppMode', mode: adminMode ? 'play' : 'admin' },
  }
}

function turnControls({
  matchStarted,
  turn,
  isEnemyTurn,
  deckLoading,
  aiThinking,
  hasEnemyLeader,
}: PageFacts) {
  // `false` when nothing is going on. If a deck is loading while the AI thinks, "Loading..." wins.
  // The AI button uses this value both as its label and as a reason to be disabled.
  const busyLabel = (deckLoading && 'Loading...') || (aiThinking && 'AI thinking…')
  return offered<Placed>([
    matchStarted && {
      label: 'Concede',
      places: { ...BOTH_TOOLBARS, more: true },
      tone: 'danger',
      command: { type: 'concede' },
    },
    {
      // Stays enabled while the computer plays, or keyboard users would lose focus each turn
      label: `Next Turn (${turn})`,
      places: BOTH_TOOLBARS,
      tone: matchStarted ? 'main' : undefined,
      command: { type: 'nextTurn' },
    },
    {
      label: isEnemyTurn ? '→ Your Turn' : '→ Enemy Turn',
      places: { toolbar: true, 'portrait-toolbar': isEnemyTurn ? '→ You' : '→ Enemy' },
      tone: isEnemyTurn ? 'enemy' : undefined,
      hint: 'Switch the active turn owner',
      disabled: aiThinking,
      command: { type: 'switchTurnOwner' },
    },
    {
      label: busyLabel || '🤖 AI Take Turn',
      places: { toolbar: true, 'portrait-toolbar': busyLabel || '🤖 AI Turn' },
      hint: 'AI Practice Opponent (Beta) — runs a full enemy turn',
      disabled: Boolean(busyLabel) || !hasEnemyLeader,
      command: { type: 'runAiTurn' },
    },
  ])
}

/**
 * Each command sends the opposite of the current setting, so the facts must be fresh when the list
 * is built: with `autoAi` true, a click sends false. A mode other than 'auto-main' counts as
 * stopping at refresh.
 */
function automationControls({ autoAi, runsToMain }: PageFacts): Placed[] {
  return [
    {
      label: `AI Auto: ${autoAi ? 'ON' : 'OFF'}`,
      places: BOTH_TOOLBARS,
      isDevOnly: true,
      dot: autoAi ? 'good' : 'bad',
      hint: 'Toggle Auto AI After End — when ON, the AI takes its turn automatically after you press End.',
      command: { type: 'setPreferences', autoAiAfterEnd: !autoAi },
    },
    {
      label: `After AI: ${runsToMain ? '→ Main' : 'Stop @ Refresh'}`,
      places: BOTH_TOOLBARS,
      isDevOnly: true,
      hint: 'After AI Turn — Auto Start My Turn to Main, or Stop at Refresh.',
      command: { type: 'setPreferences', afterAiMode: runsToMain ? 'stop-refresh' : 'auto-main' },
    },
  ]
}

/**
 * `isAdmin` guards the mode switch and `adminMode` guards Reset and Clear. An admin in play mode
 * therefore loses the last two but keeps the way back.
 */
function boardControls({ isAdmin, adminMode }: PageFacts): Placed[] {
  // Shared by the buttons that belong in both places. The mode switch sets its own, because the
  // toolbars already show it through `deckControls`.
  const places = { utility: true, more: true } as const
  return offered<Placed>([
    { label: 'Snapshot', places, command: { type: 'saveSnapshot' } },
    { label: 'Settings', places, command: { type: 'setView', settingsOpen: true } },
    isAdmin && { ...modeSwitch(adminMode), places: { more: adminMode ? 'Admin ✓' : 'Play ✓' } },
    adminMode && { label: 'Reset', places, command: { type: 'resetBoard' } },
    adminMode && { label: 'Clear', places, tone: 'danger', command: { type: 'clearAll' } },
  ])
}
