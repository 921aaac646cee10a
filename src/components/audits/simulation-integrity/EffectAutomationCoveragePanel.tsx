/*
 * Lets the user choose decks and a number of games, then runs the effect automation audit on them.
 * The deck choice lives in the picker from useDeckSelection, which feeds both the selection fields
 * and the options given to AuditPanel. AuditPanel hands its runner to the child function, so the
 * preset buttons can start a run themselves. A preset that already names its decks starts at once,
 * while the others just set the mode and wait for the user.
 */
import { useState } from 'react'
import { Choice, choicesClass, gameOptions } from '@/components/audits/frame/Choice'
import { Button } from '@/components/ui/button'
import { Field } from '@/components/ui/field'
import { Input } from '@/components/ui/input'
import type { AuditRunner } from '@/lib/audits/frame/use-audit-runner'
import { type DeckSelection, selectedDecks } from '@/lib/audits/simulation-integrity/deck-selection'
import { AuditPanel } from './AuditPanel'
import { DeckSelectionFields, useDeckSelection } from './DeckSelectionFields'
import { effectAutomationAudit } from './effect-automation-audit'

const GAMES_OPTIONS = gameOptions([20, 100, 500, 1000])

/**
 * Each entry holds just the fields it changes, and the rest of the current selection is kept. The
 * key doubles as the button text and the React key, so it must stay unique.
 */
const PRESETS: Record<string, Partial<DeckSelection>> = {
  'Audit Single Deck': { mode: 'single' },
  'Audit Matchup': { mode: 'matchup' },
  'Audit Public Decks': { mode: 'source', source: 'public' },
  'Audit My Decks': { mode: 'source', source: 'mine' },
  'Audit Starter Decks': { mode: 'source', source: 'starter' },
  'Audit Benchmark Decks': { mode: 'source', source: 'benchmark' },
  'Audit Top 50 Public Decks': { mode: 'top50' },
  'Full Coverage Audit': { mode: 'full' },
}

export function EffectAutomationCoveragePanel() {
  const picker = useDeckSelection()
  const [chosenGames, setChosenGames] = useState(100)
  const [customGames, setCustomGames] = useState('')
  const custom = Number.parseInt(customGames, 10)
  // A custom number wins if it is above zero. Typing 250 gives 250, while an empty box parses to
  // NaN, which fails the comparison and falls back to the chosen value, as do 0 and -5.
  const games = custom > 0 ? custom : chosenGames

  function applyPreset(preset: Partial<DeckSelection>, runner: AuditRunner) {
    picker.change(preset)
    // In these two modes, the user still has to choose the decks.
    if (preset.mode === 'single' || preset.mode === 'matchup') return
    // The change above reaches picker.selection on a later render, so the preset is merged by hand
    // here. Reading picker.decks instead would audit the decks of the selection before the click.
    const decks = selectedDecks({ ...picker.selection, ...preset }, picker.shelves)
    void runner.start(effectAutomationAudit, { decks, games })
  }

  return (
    <AuditPanel
      audit={effectAutomationAudit}
      options={{ decks: picker.decks, games }}
      isReady={picker.isReady}
      status={picker.status}
      unit="unique cards"
      intro="Classify every printed effect across the selected decks as fully automated, partially automated, manual, skipped, or unsupported. Surfaces the highest-ROI automation targets so future AI work is data-driven."
    >
      {(runner) => (
        <>
          <div className="flex flex-wrap gap-2">
            {Object.entries(PRESETS).map(([label, preset]) => (
              <Button
                key={label}
                size="sm"
                disabled={!picker.isReady || runner.running !== null}
                onClick={() => applyPreset(preset, runner)}
              >
                {label}
              </Button>
            ))}
          </div>
          <DeckSelectionFields {...picker} />
          <div className={choicesClass}>
            <Choice label="Games" value={chosenGames} options={GAMES_OPTIONS} onChange={setChosenGames} />
            <Field label="Custom Games (overrides)">
              <Input
                type="number"
                min={1}
                placeholder="e.g. 250"
                value={customGames}
                onChange={(event) => setCustomGames(event.target.value)}
              />
            </Field>
          </div>
        </>
      )}
    </AuditPanel>
  )
}
