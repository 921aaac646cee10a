/*
 * Shows the battle log with a header that collapses or clears it. Whether it is collapsed is kept
 * in the store, so other parts, such as the phone's tab bar, can open it. The list is ordered
 * newest first, and both the scrolling and the rendering of rows rely on that order and on stable
 * entries.
 */
import { memo, useEffect, useRef } from 'react'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import type { BattleLogEntry, BattleLogKind } from '@/lib/simulator/playtest/state'
import { ScrollList } from '../controls/ScrollList'
import { useDispatch, usePlaytest } from '../playtest-context'

/**
 * Each kind has an icon and, optionally, classes for the whole row; without them the row keeps its
 * soft ink colour. The `Record` type makes the compiler demand an entry for every kind.
 */
const KINDS: Record<BattleLogKind, [icon: string, look?: string]> = {
  ko: ['✕', 'text-bad'],
  attack: ['⚔', 'text-warn'],
  don: ['!!', 'text-gold-light'],
  life: ['♥', 'text-bad'],
  refresh: ['↺', 'text-good'],
  turn: ['·', 'font-bold text-gold'],
  rest: ['↻'],
  draw: ['✚'],
  phase: ['·'],
  counter: ['·'],
}

/** Beginners see it, too: it is how players follow the opponent's turn. */
export function BattleLogPanel() {
  const dispatch = useDispatch()
  const entries = usePlaytest((state) => state.battleLog)
  const isCollapsed = usePlaytest((state) => state.view.logCollapsed)
  // An empty log removes the header as well, so clearing the log makes the whole panel disappear.
  if (entries.length === 0) return null
  return (
    <Panel className="px-3 py-0">
      <div className="flex items-center">
        <button
          type="button"
          aria-expanded={!isCollapsed}
          className="min-h-11 flex-1 text-left font-semibold text-sm"
          onClick={() => dispatch({ type: 'setView', logCollapsed: !isCollapsed })}
        >
          {isCollapsed ? '▸' : '▾'} Battle Log{' '}
          <span className="font-normal text-ink-soft">· {entries.length}</span>
        </button>
        <Button
          size="sm"
          variant="quiet"
          className="-mr-2"
          onClick={() => dispatch({ type: 'clearBattleLog' })}
        >
          Clear
        </Button>
      </div>
      {!isCollapsed && <Entries entries={entries} />}
    </Panel>
  )
}

/**
 * Mounted only while the log is open, so the scroll effect also runs each time it is expanded.
 */
function Entries({ entries }: { entries: BattleLogEntry[] }) {
  const list = useRef<HTMLOListElement>(null)
  const newest = entries[0]
  // Depends on the newest entry, not on the array, so the list jumps to the top only when another
  // entry takes first place.
  useEffect(() => {
    if (newest) list.current?.scrollTo({ top: 0 })
  }, [newest])
  return (
    <ScrollList ref={list} aria-label="Battle Log" className="mb-2.5 max-sm:max-h-96 xl:max-h-72">
      {entries.map((entry) => (
        <Entry key={entry.id} entry={entry} />
      ))}
    </ScrollList>
  )
}

/**
 * `memo` skips rows whose entry object is unchanged, so a new entry at the top need not redraw the
 * rest. An entry without a kind is treated as "phase" and gets the plain dot.
 */
const Entry = memo(function Entry({ entry: { turn, kind = 'phase', text } }: { entry: BattleLogEntry }) {
  const [icon, look] = KINDS[kind]
  // A text with a line break is a longer report. It gets smaller, fainter type, and its breaks are
  // kept by `whitespace-pre-line`.
  const isReport = text.includes('\n')
  return (
    <li className={cn('flex gap-1.5 text-ink-soft', look)}>
      <span className="w-6 shrink-0 font-normal text-ink-faint tabular-nums">T{turn}</span>
      <span aria-hidden className="w-3 shrink-0 text-center">
        {icon}
      </span>
      <span
        className={cn(
          'wrap-anywhere whitespace-pre-line',
          isReport && 'text-2xs text-ink-faint leading-tight',
        )}
      >
        {text}
      </span>
    </li>
  )
})
