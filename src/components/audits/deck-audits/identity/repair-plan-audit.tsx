/*
 * Turns the card identity report into a plan of suggested edits and presents it on screen, as CSV
 * and as markdown. load supplies the identity report, buildRepairPlan derives the plan from it,
 * and everything else here only lays that plan out. listActions gives the screen and the markdown
 * the same groups in the same order. needsRepair is the one test behind the repair column in both
 * the table and the CSV.
 */
import { Fragment } from 'react'
import { Note } from '@/components/audits/frame/blocks'
import { table } from '@/components/audits/frame/table'
import { MetricCard, Tiles } from '@/components/audits/frame/tiles'
import {
  buildIdentityResolution,
  loadIdentityResolution,
} from '@/lib/audits/deck-audits/identity/identity-resolution'
import {
  buildRepairPlan,
  CARD_IDENTITY_REPAIR_STORAGE_KEY,
  type CardIdentityRepairPlan,
  needsRepair,
} from '@/lib/audits/deck-audits/identity/repair-plan'
import { success, warning } from '@/lib/audits/frame/audit'
import { column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { defineDeckAudit, reportFiles } from '../deck-audit'
import { badIfAny, Verdict } from '../deck-blocks'
import { deckColumn } from '../deck-columns'
import { identityResolutionAudit } from './identity-resolution-audit'

/**
 * Shapes the plan's four lists of edits for both the screen and the markdown file. An empty list
 * stays in the result with a count of 0, and each caller prints its own text for it.
 */
function listActions(plan: CardIdentityRepairPlan) {
  // The order of these keys is the order of the sections, since Object.entries follows insertion
  // order for keys that are not integers.
  const lists = {
    'Override fixes needed': plan.overrideFixes,
    'Backend entries needed': plan.backendFixes,
    'External source replacements needed': plan.externalReplacements,
    'Alternative — deck-label rewrites': plan.deckLabelFixes,
  }
  // Two groups may have the same count, but their headings differ, so the titles stay unique. The
  // screen depends on that, because it uses the title as the React key.
  return Object.entries(lists).map(([heading, actions]) => ({
    title: `${heading} (${actions.length})`,
    actions,
  }))
}

/**
 * The two formats cover different things. The CSV writes the candidates and marks each with Y or
 * N, so codes that need no repair can appear too. The markdown leaves the candidates out and lists
 * the recommendation and the edits.
 */
const files = reportFiles<CardIdentityRepairPlan>('card-identity-repair', {
  csv: ({ candidates }) =>
    csvTable(candidates, {
      code: 'code',
      deck_label: 'primaryDeckLabel',
      resolved_name: 'resolvedName',
      resolved_type: 'resolvedType',
      source: 'selectedSource',
      repair_required: column.flag(needsRepair, ['Y', 'N']),
      override_available: deckColumn.yesNo('overrideAvailable'),
      backend_available: deckColumn.yesNo('backendAvailable'),
      external_available: deckColumn.yesNo('externalAvailable'),
      total_copies: 'totalCopies',
      // Keeps the decks of one code in a single cell: two ids a and b become "a|b", so a code
      // takes one line however many decks use it.
      deck_ids: (card) => card.deckIds.join('|'),
    }),
  // For a group without edits the length check gives "_None_" and the map adds nothing. For any
  // other group it gives false, and the edits follow, each as a bullet with its action and detail
  // indented below.
  markdown: (plan) => [
    ['# Card Identity Repair Plan', '', plan.summary, ''],
    [`## Recommendation: ${plan.recommendation.title}`, plan.recommendation.rationale, ''],
    listActions(plan).map(({ title, actions }) => [
      `## ${title}`,
      actions.length === 0 && '_None_',
      actions.map(({ code, deckLabel, resolvedName, action, detail }) => [
        `- **${code}** "${deckLabel}" → resolved as "${resolvedName ?? '—'}"`,
        `  - Action: ${action}`,
        `  - ${detail}`,
      ]),
      '',
    ]),
  ],
})

function Plan({ plan }: { plan: CardIdentityRepairPlan }) {
  // The tile below prints these four counts as one string, so the order in its array has to match
  // the order in its label. Counts of external 12, override 3, backend 40 and none 1 read "12 / 3
  // / 40 / 1".
  const { external, override, backend, none } = plan.sourceBreakdown
  return (
    <>
      <Tiles>
        <MetricCard label="Total codes" value={plan.totalCodes} />
        <MetricCard
          label="Need repair"
          value={plan.totalMismatchCodes}
          tone={badIfAny(plan.totalMismatchCodes)}
        />
        <MetricCard label="Copies affected" value={plan.totalCopiesAffected} />
        <MetricCard
          label="External / Override / Backend / None"
          value={[external, override, backend, none].join(' / ')}
        />
      </Tiles>
      <Verdict caption="Smallest repair" tone="info">
        <b>{plan.recommendation.title}</b>
        {plan.recommendation.rationale}
      </Verdict>
      <Note>{plan.summary}</Note>
      {table(
        plan.candidates,
        {
          Code: deckColumn.code('code'),
          'Deck Label': column.name('primaryDeckLabel'),
          'Resolved Name': column.name('resolvedName'),
          Type: 'resolvedType',
          Source: deckColumn.source((card) => card.selectedSource),
          'Repair?': column.flag(needsRepair, ['Y', 'N'], {
            // Uses the same test as the Y or N text and as isFlagged, so text, colour and row
            // marking cannot disagree.
            tone: (card) => (needsRepair(card) ? 'bad' : 'good'),
          }),
        },
        { title: `Repair candidates (${plan.candidates.length})`, isFlagged: needsRepair },
      )}
      {listActions(plan).map(({ title, actions }) => (
        <Fragment key={title}>
          {table(
            actions,
            {
              Code: deckColumn.code('code'),
              'Deck Label': column.name('deckLabel'),
              'Resolved Name': column.name('resolvedName'),
              Action: column.prose('action', {
                screen: (fix) => <b>{fix.action}</b>,
                sub: (fix) => fix.detail,
              }),
            },
            { title, cap: 60, empty: <i>None</i> },
          )}
        </Fragment>
      ))}
    </>
  )
}

/**
 * Both branches of load end in an identity report, so a change to the shape of that report reaches
 * buildRepairPlan as well. When run.reportOf returns a report, the decks go unused and no lookup
 * starts here.
 */
export const repairPlanAudit = defineDeckAudit({
  button: { label: 'Generate Card Identity Repair Plan', busy: 'Generating…', isPrimary: true },
  storageKey: CARD_IDENTITY_REPAIR_STORAGE_KEY,
  // Uses the report of the identity audit. If there is none, it computes one, which is neither shown nor
  // saved.
  load: async (decks, run) =>
    run.reportOf(identityResolutionAudit) ??
    buildIdentityResolution(await loadIdentityResolution(decks), new Date()),
  build: buildRepairPlan,
  lists: ['candidates'],
  // The silence message is tested first, so a report that carries one never claims that there is
  // nothing to repair. The number in the last message is the recommendation's actionCount and not
  // the number of mismatched codes, so 12 codes with an actionCount of 3 read "(3 edits)".
  toast({ totalMismatchCodes, recommendation, silence }) {
    if (silence) return warning(`Card Identity Repair Plan: ${silence}`)
    if (totalMismatchCodes === 0) return success('Card Identity Repair Plan: nothing to repair')
    return warning(`Repair plan ready: ${recommendation.title} (${recommendation.actionCount} edits)`)
  },
  failureText: 'Repair plan generation failed',
  files,

  title: 'Card Identity Repair Plan',
  description: () => 'Actionable, read-only plan grouped by source. No files are modified.',
  screen: (plan) => <Plan plan={plan} />,
})
