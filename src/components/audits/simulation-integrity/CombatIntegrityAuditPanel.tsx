/*
 * Lets the user choose decks, a mode and a number of games, and runs the combat integrity audit
 * with them. The choices are held in one state object, and the chosen source decides which deck
 * library is loaded. Choices and loaded decks are joined into the audit's options on each render,
 * and the run button waits until the library is there and the mode has the decks it needs.
 * `AuditPanel` handles the run itself and shows its progress as it goes.
 */
import { useState } from 'react'
import {
  Choice,
  choicesClass,
  deckOptions,
  gameOptions,
  LIBRARY_SOURCES,
} from '@/components/audits/frame/Choice'
import { Badge } from '@/components/ui/badge'
import { QueryError } from '@/components/ui/query-error'
import type { CombatOptions } from '@/lib/audits/simulation-integrity/combat-matchups'
import { useDeckLibrary } from '@/lib/decks/library/use-deck-library'
import { AuditPanel } from './AuditPanel'
import { combatIntegrityAudit } from './combat-integrity-audit'

const GAME_PRESETS = gameOptions([20, 50, 100, 500])

const MODES = [
  ['single', 'Single Deck (mirror)'],
  ['matchup', 'Matchup'],
  ['random', 'Random Sample'],
  ['top50', 'Top 50 Public Decks'],
] as const

/**
 * The decks aren't part of the state because they follow from the source through `useDeckLibrary`.
 * They are added when the options are put together.
 */
type Choices = Omit<CombatOptions, 'decks'>

export function CombatIntegrityAuditPanel() {
  // An empty id means that no deck is picked, so the panel starts in matchup mode with the run
  // button disabled. The initial 50 must be one of `GAME_PRESETS`, or the selector would have no
  // option to match it.
  const [choices, setChoices] = useState<Choices>({
    source: 'starter',
    mode: 'matchup',
    playerId: '',
    enemyId: '',
    games: 50,
  })
  const { source, mode, playerId, enemyId, games } = choices
  const { decks, loading, error, retry } = useDeckLibrary(source)
  // Merges into the choices of the current render, so a second call in the same event would
  // overwrite the first. Fields that change together must go in one call, as the source and both
  // ids do.
  const change = (changes: Partial<Choices>) => setChoices({ ...choices, ...changes })
  const picksDecks = mode === 'single' || mode === 'matchup'
  // A single deck needs only `playerId`, and a matchup needs both ids. Random and top 50 modes
  // need neither, so there this is false even with both ids empty.
  const lacksDeck = picksDecks && (!playerId || (mode === 'matchup' && !enemyId))

  // A new source clears both ids, because they name decks of the former library. A new mode keeps
  // them: in random mode the deck field shows "—", but the earlier pick is still stored and
  // returns with the matchup mode. The fieldset disables all controls during a run, so the choices
  // on display remain those that the run was started with.
  return (
    <AuditPanel
      audit={combatIntegrityAudit}
      options={{ ...choices, decks }}
      isReady={!loading && !error && !lacksDeck}
      status={mode === 'top50' && source === 'public' ? 'Will sweep up to 50 public decks.' : undefined}
      unit="games"
      isLive
      badge={<Badge>Audit-only · No gameplay changes</Badge>}
      intro="Validates every combat resolution across a batch of simulated games. Each attack confirms attacker/defender existence, base power, DON resolution, and effective power. Use exports to triage broken cards before further AI work."
    >
      {({ running }) => (
        <fieldset disabled={running !== null} className={`${choicesClass} min-w-0`}>
          <Choice
            label="Deck source"
            value={source}
            options={LIBRARY_SOURCES}
            onChange={(chosen) => change({ source: chosen, playerId: '', enemyId: '' })}
          />
          <Choice label="Mode" value={mode} options={MODES} onChange={(chosen) => change({ mode: chosen })} />
          <Choice
            label={mode === 'single' ? 'Deck' : 'Player deck'}
            value={picksDecks ? playerId : ''}
            placeholder={picksDecks ? 'Pick a deck…' : '—'}
            disabled={loading || !picksDecks}
            options={deckOptions(decks)}
            onChange={(id) => change({ playerId: id })}
          />
          {mode === 'matchup' && (
            <Choice
              label="Enemy deck"
              value={enemyId}
              placeholder="Pick a deck…"
              disabled={loading}
              options={deckOptions(decks)}
              onChange={(id) => change({ enemyId: id })}
            />
          )}
          <Choice
            label={mode === 'matchup' ? 'Games per matchup' : 'Games'}
            value={games}
            options={GAME_PRESETS}
            onChange={(count) => change({ games: count })}
          />
          {error && <QueryError compact replacesRouteContent={false} onRetry={retry} />}
        </fieldset>
      )}
    </AuditPanel>
  )
}
