import type { AppMode, Preferences } from '../preferences'
import { after } from '../sequence'
import type { Layout, ViewState } from '../state'
import { notify, type Table } from '../table'

export function setView(table: Table, fields: Partial<ViewState>): void {
  table.update(({ view }) => Object.assign(view, fields))
}

/** Changes preferences, except the app mode: `setAppMode` checks the role first. */
export function setPreferences(table: Table, fields: Partial<Omit<Preferences, 'appMode'>>): void {
  table.update(({ preferences }) => Object.assign(preferences, fields))
}

export function setAppMode(table: Table, { mode }: { mode: AppMode }): void {
  if (mode === 'admin' && !table.state.isAdmin) {
    notify(table, 'error', 'Admin Mode is restricted to administrators.')
  } else table.set({ preferences: { ...table.state.preferences, appMode: mode } })
}

/**
 * Dispatch this after `open`, and only once the roles are known: it permanently resets a saved admin mode if
 * the user isn't an admin.
 */
export function setRoles(table: Table, { isAdmin }: { isAdmin: boolean }): void {
  table.set({ isAdmin })
  if (!isAdmin) setAppMode(table, { mode: 'play' })
}

export function openHub(table: Table): void {
  setView(table, { hubOpen: true })
  setPreferences(table, { hubDismissed: false })
}

export function clearBattleLog(table: Table): void {
  table.set({ battleLog: [] })
}

export function enableAutoAiByDefault(table: Table): void {
  const { preferences, boards } = table.state
  if (preferences.autoAiAfterEnd !== null || (!boards.enemy.leader && boards.enemy.deck.length === 0)) return
  setPreferences(table, { autoAiAfterEnd: true })
  notify(table, 'success', 'Auto AI After End enabled by default.')
}

const FIRST_FOLDS: Record<Layout, Partial<ViewState>> = {
  desktop: {},
  portrait: { enemyCollapsed: true, logCollapsed: true, donCollapsed: true, handCollapsed: false },
  landscape: { enemyCollapsed: false, donCollapsed: false, handCollapsed: false },
}

/** Handles a layout change. Each layout sets which sections are folded only the first time it appears. */
export function enterLayout(table: Table, { layout }: { layout: Layout }): void {
  const { layoutsSeen } = table.state
  if (layout !== 'portrait') table.set({ isLandscapeTipArmed: false })
  if (layoutsSeen.includes(layout)) return
  table.set({ layoutsSeen: [...layoutsSeen, layout], isLandscapeTipArmed: layout === 'portrait' })
  setView(table, FIRST_FOLDS[layout])
  if (layout === 'portrait')
    table.emit({ kind: 'sequence', sequence: after(600, showLandscapeTip), lasts: 'visit' })
}

function showLandscapeTip(table: Table): void {
  if (!table.state.isLandscapeTipArmed || table.state.preferences.landscapeTipDismissed) return
  notify(table, 'message', 'Landscape recommended', {
    description: 'Rotate your device for the full table experience.',
    duration: 8000,
    action: { label: "Don't show again", command: { type: 'setPreferences', landscapeTipDismissed: true } },
  })
}
