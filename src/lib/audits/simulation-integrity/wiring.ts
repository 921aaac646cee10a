// These tables list where the simulator handles each step of a keyword. They are written by hand, so types
// tie every row to its function: renaming or moving a function fails the type check.

export type WiringRow = { hook: string; file: string; at: string; status: 'wired' | 'gap' }

type Modules = {
  'dozad-ai/defense': typeof import('@/lib/dozad-ai/defense')
  'dozad-keywords': typeof import('@/lib/dozad-keywords')
  'dozad-prompts': typeof import('@/lib/dozad-prompts')
  'dozad-test-runner/simulate-game': typeof import('@/lib/dozad-test-runner/simulate-game')
  'simulator/playtest/commands/end-of-match': typeof import('@/lib/simulator/playtest/commands/end-of-match')
  'simulator/playtest/commands/enemy-defense': typeof import('@/lib/simulator/playtest/commands/enemy-defense')
  'simulator/playtest/commands/moves': typeof import('@/lib/simulator/playtest/commands/moves')
  'simulator/playtest/commands/player-defense': typeof import('@/lib/simulator/playtest/commands/player-defense')
  'simulator/playtest/defense-options': typeof import('@/lib/simulator/playtest/defense-options')
  'simulator/playtest/effects/automatic-steps': typeof import('@/lib/simulator/playtest/effects/automatic-steps')
  'simulator/playtest/effects/queue': typeof import('@/lib/simulator/playtest/effects/queue')
  'simulator/playtest/opponent-turn/battle': typeof import('@/lib/simulator/playtest/opponent-turn/battle')
}

function row<File extends keyof Modules>(
  hook: string,
  file: File,
  at: keyof Modules[File] & string,
  status: WiringRow['status'] = 'wired',
): WiringRow {
  return { hook, file: `src/lib/${file}.ts`, at, status }
}

const BOARD = 'simulator/playtest'

export const BLOCKER_WIRING = [
  row('Player defense dialog', `${BOARD}/commands/player-defense`, 'requestPlayerDefense'),
  row('Player applies block (rest + redirect + KO)', `${BOARD}/opponent-turn/battle`, 'fight'),
  row('AI defense decision (accept/counter/block)', 'dozad-ai/defense', 'chooseDefense'),
  row(
    'AI applies block (rest enemy blocker, redirect, KO)',
    `${BOARD}/commands/enemy-defense`,
    'resolveAiDefense',
  ),
  row('Blocker detection from card text', 'dozad-keywords', 'getCombatFlags'),
  row('Multiple blockers supported', `${BOARD}/defense-options`, 'describeDefense'),
  row('Optional blocker use', `${BOARD}/commands/player-defense`, 'submitPlayerDefense'),
  row('Counter step after blocker selected', `${BOARD}/defense-options`, 'describeDefense'),
  row('[Unblockable] disables blocker option', `${BOARD}/defense-options`, 'describeDefense'),
  row(
    'Simulator (AI vs AI test runner) models blockers',
    'dozad-test-runner/simulate-game',
    'simulateGame',
    'gap',
  ),
]

export const TRIGGER_WIRING = [
  row('Player life-take opens Trigger window', `${BOARD}/commands/moves`, 'raiseTrigger'),
  row('Enemy life-take opens Trigger window', `${BOARD}/commands/end-of-match`, 'enemyTakeLife'),
  row('[Banish] skips Trigger (life → trash)', 'dozad-prompts', 'banishTopLife'),
  row('Player manual choice dialog', 'dozad-prompts', 'buildPrompt'),
  row('Auto-resolve deterministic triggers', `${BOARD}/effects/automatic-steps`, 'autoExecuteSteps'),
  row('AI choice triggers logged as unresolved', `${BOARD}/effects/queue`, 'enqueueEffectPrompt'),
  row('Trigger text extraction', 'dozad-prompts', 'extractTriggerText'),
  row('Trigger detection from keywords', 'dozad-keywords', 'hasTiming'),
]
