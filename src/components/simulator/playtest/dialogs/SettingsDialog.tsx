/*
 * Lets the player change the board's automation and the rules mode. There is no draft and no save
 * button: each switch or chip dispatches at once, and the controls show what the store then holds.
 * Closing just hides the dialog and reverts nothing. The values come from two places, the player's
 * board for the table of switches and the preferences for the AI turn and the rules mode.
 */
import { Chip } from '@/components/ui/chip'
import { DialogBody } from '@/components/ui/dialog'
import { Switch } from '@/components/ui/switch'
import { RULES_MODE_DESC, RULES_MODE_LABEL } from '@/lib/dozad-rules'
import type { BoardSetting } from '@/lib/simulator/playtest/commands/set-up'
import { useDispatch, usePlaytest } from '../playtest-context'
import { BoardDialog } from './BoardDialog'
import { RulesAudit, RulesDebug } from './RulesAudit'

/**
 * Each first entry is both the field read from the board and the name sent with `setBoardSetting`,
 * so a new switch needs only a new row here, if its setting is a `BoardSetting`. The order of the
 * rows is the order on screen.
 */
const SWITCHES: [setting: BoardSetting, title: string, description: string][] = [
  ['autoActivateDon', 'Auto-activate DON!!', 'On Next Turn, set all rested DON!! to active.'],
  ['autoAddDon', 'Auto add +2 DON!!', 'On Next Turn (after turn 1), add 2 DON!! to your pool.'],
  ['autoRefresh', 'Auto Refresh on Next Turn', 'Set all rested cards active and return attached DON!!.'],
  ['skipFirstDraw', 'Skip first player first-turn draw', 'Honor the official rule on turn 1.'],
  ['firstPlayer', 'First player mode', 'Affects first-turn draw skip and +1 DON!! on turn 1.'],
  ['confirmTurnSteps', 'Confirm Next Turn steps', 'Ask before running multiple automatic phase steps.'],
  [
    'autoPayCost',
    'Auto-pay card cost',
    'When you play a card from hand, automatically rest the required active DON!! from the Cost Area.',
  ],
]

/**
 * The chips appear in this order. Each mode is also the key of its label and its description, and
 * `as const` keeps the literal types that those lookups need.
 */
const RULES_MODES = ['sandbox', 'assisted', 'strict'] as const

export function SettingsDialog() {
  const dispatch = useDispatch()
  // These settings belong to a board, not to the user's preferences. The dialog reads them from
  // the player's board and offers none for the opponent's.
  const board = usePlaytest((state) => state.boards.player)
  // `autoAiAfterEnd` is compared with `true` below, so a preference that was never set shows as
  // off and the switch still gets a real boolean.
  const { autoAiAfterEnd, rulesMode } = usePlaytest((state) => state.preferences)
  return (
    <BoardDialog
      title="Board Helpers"
      description="Optional automation. Not official rules enforcement."
      onClose={() => dispatch({ type: 'setView', settingsOpen: false })}
    >
      <DialogBody>
        <div>
          {SWITCHES.map(([setting, title, description]) => (
            <Switch
              key={setting}
              label={title}
              description={description}
              className={setting === 'autoPayCost' ? '-mx-2 rounded-md bg-gold/8 px-2' : undefined}
              checked={board[setting]}
              onChange={({ target }) => dispatch({ type: 'setBoardSetting', setting, on: target.checked })}
            />
          ))}
          <Switch
            label="Auto AI Turn after End"
            description="When you press End Phase, the AI opponent automatically takes its turn."
            checked={autoAiAfterEnd === true}
            onChange={({ target }) => dispatch({ type: 'setPreferences', autoAiAfterEnd: target.checked })}
          />
        </div>
        <section className="text-ink-soft text-sm">
          <h3 className="text-ink">Rules Mode</h3>
          <p>Controls how strictly Holvane enforces basic DOZAD rules.</p>
          <div className="my-2 flex gap-2">
            {RULES_MODES.map((mode) => (
              <Chip
                key={mode}
                selected={mode === rulesMode}
                onClick={() => dispatch({ type: 'setPreferences', rulesMode: mode })}
              >
                {RULES_MODE_LABEL[mode]}
              </Chip>
            ))}
          </div>
          <p>{RULES_MODE_DESC[rulesMode]}</p>
        </section>
        <RulesDebug />
        <RulesAudit />
        <p className="text-ink-soft text-xs">Toggles are saved with your board state.</p>
      </DialogBody>
    </BoardDialog>
  )
}
