/*
 * Runs every audit in `COMBAT_AUDITS` over one small log and compares all exported files with a
 * single snapshot. It then checks that each audit can render a report that has been through JSON,
 * and that it refuses to run on an empty log.
 */
import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { COMBAT_AUDITS } from '@/components/audits/effect-coverage/tab-audits'
import type { AttackDecisionEntry } from '@/lib/simulator/attack-log/attack-decision-log'

const outcome = {
  resolved: true,
  damageDealt: 0,
  counterForced: false,
  counterPowerSpent: 0,
  blocked: false,
  lethal: false,
}
/**
 * The attack has 6000 power against 5000, isn't blocked or countered, and resolves with 0 damage,
 * so it stands for a hit whose damage was lost.
 */
const lostHit: AttackDecisionEntry = {
  ts: 0,
  source: 'ai-vs-ai',
  matchupLabel: 'A vs B',
  turn: 3,
  attacker: 'Ace',
  attackerPower: 6000,
  target: 'Boa',
  targetKind: 'leader',
  targetPower: 5000,
  score: 4,
  breakdown: { risk: -2 },
  reasons: [],
  alternativesConsidered: 1,
  executed: true,
  outcome,
  reasonChosen: 'best',
}
/**
 * `as const` keeps `source` as the literal 'solo'. As a plain string it wouldn't fit the entry
 * type.
 */
const notMade = { ...lostHit, source: 'solo', executed: false, outcome: undefined } as const
const LOG: AttackDecisionEntry[] = [
  lostHit,
  { ...lostHit, targetKind: 'character', score: -2 },
  { ...notMade, validatorRejection: { code: 'ATTACKER_RESTED', reason: 'rested', source: '' } },
  { ...notMade, missedOpportunity: { attacker: 'Ace (6000)', target: 'Boa (5000)', expectedScore: 1000 } },
]

test('the log audits write the expected files', async () => {
  const texts = COMBAT_AUDITS.flatMap(({ build, files = [] }) => {
    // File names and Markdown contain the time of the report, so it is fixed at 0 to keep the
    // snapshot the same on every run.
    const report = { ...(build(LOG, new Date(0)) as object), generatedAt: 0 }
    return files.map((file) => `=== ${file.name(report)}.${file.extension}\n${file.write(report)}\n`)
  })
  await expect(texts.join('')).toMatchFileSnapshot('./log-audits.expected.txt')
})

test.each(COMBAT_AUDITS)('$title renders a stored report, and rejects an empty log', (audit) => {
  // The round trip drops undefined fields and turns dates into strings, as saving a report as JSON
  // does.
  const stored = JSON.parse(JSON.stringify(audit.build(LOG, new Date(0))))
  expect(renderToStaticMarkup(audit.screen(stored))).toContain('Ace')
  // `LOG` was only passed to `build` and never recorded, so the log that `refuse` reads is still
  // empty.
  expect(audit.refuse?.(undefined as never)?.kind).toBe('warning')
})
