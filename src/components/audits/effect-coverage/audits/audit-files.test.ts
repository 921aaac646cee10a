import { expect, test } from 'vitest'
import { catalogOf, KNOCKS_OUT, UNREADABLE } from '@/lib/audits/effect-coverage/test-data/catalog'
import { EFFECT_TEXT_AUDITS } from '../tab-audits'

// People compare these files from run to run and read them with scripts: no byte may change by accident.
test('the audits write the expected files', async () => {
  const catalog = catalogOf(KNOCKS_OUT, UNREADABLE, '[Unblockable] Draw 1 card.', '[Blocker]')
  const texts = EFFECT_TEXT_AUDITS.flatMap(({ build, files = [] }) => {
    const report = build({ catalog, durationMs: 7 }, new Date(0))
    return files.map((file) => `=== ${file.name(report)}.${file.extension}\n${file.write(report)}\n`)
  })
  await expect(texts.join('')).toMatchFileSnapshot('./audit-files.expected.txt')
})
